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

/** A message of the socket, as parsed JSON. */
export type SocketMessage = { type: string; [field: string]: unknown }

/** A game, match or tournament whose offers have changed. The service calls each of them a contest. */
export type GamePush = { contest_id: Id; contest_type: ContestType; contest?: BoardContest }

/** What the player now has on one outcome: orders and a position. */
export type PortfolioPush = {
  order_context_hash?: string
  /** Null or missing if the player has nothing on the outcome any more. */
  entry?: PortfolioEntry | null
  market_type?: MarketType
}

/** What has changed on a board of squares. */
export type SquaresPush = {
  engagement_key: string
  squares?: Pick<Square, 'square_v2_id' | 'owner_player_id' | 'purchase_price'>[]
  /** The number of sealed bids for each square. */
  bid_counts?: Record<string, number>
  status?: string
  outbid?: { player_id: Id; square_v2_id: Id }[]
}

/**
 * The messages that the service pushes, under the app's own names for them. To handle another
 * one, add it here and to `WIRE_TYPES`, and listen with `usePush`. The last three are only
 * sent to the player they are about.
 */
export type Pushes = {
  prices: { prices?: PriceQuote[] }
  game: GamePush
  orderbook: { order_context_hash?: string }
  squares: SquaresPush
  balance: BalanceChange & { data?: BalanceChange }
  books: PortfolioPush
  notification: { data?: NotificationsV2Api.InboxNotification; unread_count?: number }
}

/** For each push, the `type` of its messages. */
export const WIRE_TYPES: Record<keyof Pushes, string> = {
  prices: 'V2_PRICES',
  game: 'V2_CONTEST_UPDATE',
  orderbook: 'V2_ORDERBOOK_STALE',
  squares: 'V2_SQUARES_UPDATE',
  balance: 'V2_BALANCE_UPDATE',
  books: 'V2_PORTFOLIO_UPDATE',
  notification: 'V2_NOTIFICATION',
}

/** The rooms that anyone can join: their name in messages, and the field that contains the id. */
export const ROOMS = {
  game: ['CONTEST', 'contest_id'],
  squares: ['BOARD', 'engagement_key'],
  orderbook: ['ORDERBOOK', 'order_context_hash'],
} as const

export type Room = keyof typeof ROOMS
