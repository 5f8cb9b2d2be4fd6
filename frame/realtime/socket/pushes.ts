import type {
  BoardContest,
  ContestType,
  FeePreview,
  Id,
  MarketType,
  NotificationsV2Api,
  Numeric,
  PlayerBalance,
  PortfolioEntry,
  PriceQuote,
  Square,
  SquaresOffer,
} from '@quorvex/api'

/** One text frame: the type, and its fields beside it. */
export type SocketMessage = { type: string; [field: string]: unknown }

/** A game, match or tournament whose offers have changed. The wire calls each of them a contest. */
export type GamePush = { contest_id: Id; contest_type: ContestType; contest?: BoardContest }

/** Only what changed: either amount may come alone, or with the whole record, or not at all. */
export type BalanceChange = { cash?: Numeric; promo?: Numeric; balance?: PlayerBalance }

/** What the player now has on one outcome. */
export type BooksPush = {
  order_context_hash?: string
  /** Null, or absent, once the outcome has left the book. */
  entry?: PortfolioEntry | null
  market_type?: MarketType
}

/** With its digits, once they are drawn. */
type PushedSquare = Pick<
  Square,
  'square_v2_id' | 'owner_player_id' | 'purchase_price' | 'score_x' | 'score_y'
>

/**
 * A contest that players enter, of whatever kind. Most pushes tell only that it has changed; those about
 * squares tell what has. The wire calls it a board.
 */
export type ContestPush = {
  engagement_key: string
  squares?: PushedSquare[]
  bid_counts?: Record<string, number>
  /** All that stand on the board. */
  offers?: SquaresOffer[]
  status?: string
  outbid?: { player_id: Id; square_v2_id: Id }[]
  /** What the pot pays now. */
  fee_preview?: FeePreview
}

/** Somebody has written or liked something there, or taken it back. */
type ThreadPush = { anchor_type?: string; anchor_key?: string }

/**
 * What the service pushes, by the names that the app has for these things. To hear of something new, name
 * it here and in the table below, and listen with `usePush`. The last three reach only their player.
 */
export type Pushes = {
  prices: { prices?: PriceQuote[] }
  game: GamePush
  orderbook: { order_context_hash?: string }
  contest: ContestPush
  thread: ThreadPush
  group: { group_id?: Id }
  balance: BalanceChange & { data?: BalanceChange }
  books: BooksPush
  notification: { data?: NotificationsV2Api.InboxNotification; unread_count?: number }
}

/** The wire has other names for them. */
export const WIRE_TYPES: Record<keyof Pushes, string> = {
  prices: 'V2_PRICES',
  game: 'V2_CONTEST_UPDATE',
  orderbook: 'V2_ORDERBOOK_STALE',
  contest: 'V2_SQUARES_UPDATE',
  thread: 'V2_THREAD_UPDATE',
  group: 'V2_GROUP_UPDATE',
  balance: 'V2_BALANCE_UPDATE',
  books: 'V2_PORTFOLIO_UPDATE',
  notification: 'V2_NOTIFICATION',
}

/** What can be followed by anyone: the wire's name of the room, and the fields that say which one. */
export const ROOMS = {
  game: ['CONTEST', 'contest_id'],
  contest: ['BOARD', 'engagement_key'],
  orderbook: ['ORDERBOOK', 'order_context_hash'],
  thread: ['THREAD', 'anchor_type', 'anchor_key'],
} as const

export type Room = keyof typeof ROOMS
