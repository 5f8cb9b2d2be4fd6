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
} from '@quorvex/api'

/** One text frame: the type, and its fields beside it. */
export type SocketMessage = { type: string; [field: string]: unknown }

export type ContestUpdate = { contest_id: Id; contest_type: ContestType; contest?: BoardContest }

/** Only what changed: either amount may come alone, or with the whole record, or not at all. */
export type BalanceChange = { cash?: Numeric; promo?: Numeric; balance?: PlayerBalance }

export type PortfolioUpdate = {
  order_context_hash?: string
  /** Null, or absent, once the outcome has left the book. */
  entry?: PortfolioEntry | null
  market_type?: MarketType
}

export type SquaresUpdate = {
  engagement_key: string
  squares?: { square_v2_id: Id; owner_player_id?: Id; purchase_price?: number }[]
  bid_counts?: Record<string, number>
  status?: string
  outbid?: { player_id: Id; square_v2_id: Id }[]
  /** What the pot pays now. */
  fee_preview?: FeePreview
}

/** Somebody has written or liked something there, or taken it back. */
type ThreadUpdate = { anchor_type?: string; anchor_key?: string }

/** What the service pushes. The last four reach only the player they are about. */
export type Pushes = {
  V2_PRICES: { prices?: PriceQuote[] }
  V2_CONTEST_UPDATE: ContestUpdate
  V2_ORDERBOOK_STALE: { order_context_hash?: string }
  V2_SQUARES_UPDATE: SquaresUpdate
  V2_THREAD_UPDATE: ThreadUpdate
  V2_GROUP_UPDATE: { group_id?: Id }
  V2_BALANCE_UPDATE: BalanceChange & { data?: BalanceChange }
  V2_PORTFOLIO_UPDATE: PortfolioUpdate
  V2_NOTIFICATION: { data?: NotificationsV2Api.InboxNotification; unread_count?: number }
}
