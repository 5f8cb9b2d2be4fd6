import type {
  BalanceChange,
  BoardContest,
  ContestType,
  Id,
  MarketType,
  NotificationsV2Api,
  PortfolioEntry,
  PriceQuote,
  Square,
} from '@quorvex/api'

/** One text frame: the type, and its fields beside it. */
export type SocketMessage = { type: string; [field: string]: unknown }

/** A game, match or tournament whose offers have changed. The wire calls each of them a contest. */
export type GamePush = { contest_id: Id; contest_type: ContestType; contest?: BoardContest }

/** What the player now has on one outcome. */
export type BooksPush = {
  order_context_hash?: string
  /** Null, or absent, once the outcome has left the book. */
  entry?: PortfolioEntry | null
  market_type?: MarketType
}

/** What has changed on a board of squares. */
export type SquaresPush = {
  engagement_key: string
  squares?: Pick<Square, 'square_v2_id' | 'owner_player_id' | 'purchase_price'>[]
  /** How many sealed bids lie on each square. */
  bid_counts?: Record<string, number>
  status?: string
  outbid?: { player_id: Id; square_v2_id: Id }[]
}

/**
 * What the service pushes, by the names that the app has for these things. To hear of something new, name
 * it here and in the table below, and listen with `usePush`. The last three reach only their player.
 */
export type Pushes = {
  prices: { prices?: PriceQuote[] }
  game: GamePush
  orderbook: { order_context_hash?: string }
  squares: SquaresPush
  balance: BalanceChange & { data?: BalanceChange }
  books: BooksPush
  notification: { data?: NotificationsV2Api.InboxNotification; unread_count?: number }
}

/** The wire has other names for them. */
export const WIRE_TYPES: Record<keyof Pushes, string> = {
  prices: 'V2_PRICES',
  game: 'V2_CONTEST_UPDATE',
  orderbook: 'V2_ORDERBOOK_STALE',
  squares: 'V2_SQUARES_UPDATE',
  balance: 'V2_BALANCE_UPDATE',
  books: 'V2_PORTFOLIO_UPDATE',
  notification: 'V2_NOTIFICATION',
}

/** What can be followed by anyone: the wire's name of the room, and the field that says which one. */
export const ROOMS = {
  game: ['CONTEST', 'contest_id'],
  squares: ['BOARD', 'engagement_key'],
  orderbook: ['ORDERBOOK', 'order_context_hash'],
} as const

export type Room = keyof typeof ROOMS
