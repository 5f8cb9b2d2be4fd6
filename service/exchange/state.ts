import type { News } from '@quorvex/service/players'
import type { Contest } from '@quorvex/service/sports'
import { defineState, type Purse, type World } from '@quorvex/service/world'
import type { MarketDefinition } from './core/markets/definitions'

/** Trading is for real money, or for practice with free coins. */
export type MarketType = 'FOR_MONEY' | 'FREE'

/** The index of an outcome in its pair. */
export type Side = 0 | 1

export type Outcome = {
  /** Such as "team:100123:102:home:team:1007:-3.5". The app builds the same key, character for character. */
  key: string
  title: string
  /** Such as "away", "over" or "yes". */
  side: string
  side_type: string
  side_id: string
  line: number
  pair: Pair
  index: Side
}

/** The athlete or competitor that a market is about. */
export type Subject = { id: string; name: string }

/**
 * Two opposite outcomes: if one wins, the other loses. Buying one is a bet against the buyers of the
 * other, so both share one order book.
 */
export type Pair = {
  readonly contest: Contest
  readonly definition: MarketDefinition
  readonly subject: Subject
  /** The first outcome's line. In a spread, the second outcome has the negative of it. */
  readonly line: number
  readonly outcomes: readonly [Outcome, Outcome]
  /** The working orders that gain from each outcome, best price first, then oldest first. */
  readonly workingOrders: readonly [Order[], Order[]]
  entries: Entry[]
  trades: Trade[]
  /** The total of all trades, in cents. */
  volume: number
  /** The first outcome's last price before the contest started. */
  closingPrice?: number
  /** The best offer on each outcome when the market closed. */
  lastOffers?: [number | undefined, number | undefined]
}

/** `price` is the first outcome's price, `paid` what the contracts cost on each side. All in cents. */
export type Trade = { at: number; price: number; paid: [number, number] }

type OrderStatus = 'working' | 'filled' | 'cancelled'

export type OrderEvent = {
  id: string
  kind:
    | 'placed'
    | 'filled'
    | 'expired'
    | 'cancelled'
    | 'sale_placed'
    | 'sale_filled'
    | 'sale_cancelled'
    | 'sale_expired'
  at: number
  /** In cents. */
  amount?: number
  /** The part of a sale's proceeds that is paid only at settlement, in cents. */
  held?: number
  /** In cents a contract. */
  price?: number
  units?: number
}

type OrderBase = {
  order_id: string
  /** A player's id, or the name of a house trader. */
  owner: string
  market_type: MarketType
  outcome: Outcome
  /** In cents a contract. */
  price: number
  /** How far past its price the order may fill, in cents. */
  collar: number
  /** What is left of the order: the unspent cents of a buy, or the unsold units of a sale. */
  open: number
  status: OrderStatus
  cancel_type?: 'cancelled' | 'expired' | 'declined' | 'closed'
  expires_at?: number
  /** Cancels the scheduled expiry. */
  cancelExpiry?: () => void
  events: OrderEvent[]
}

export type BuyOrder = OrderBase & {
  kind: 'buy'
  order_type: 'market' | 'limit' | 'h2h'
  purse: Purse
  stake: number
  /** What has been spent so far, in cents. */
  spent: number
  /** The other player of a challenge. */
  opponent?: string
}

export type SaleOrder = OrderBase & {
  kind: 'sale'
  units: number
  /** What the unsold contracts have cost, in cents. */
  cost: number
}

export type Order = BuyOrder | SaleOrder

/**
 * A purchase in a holding. Every sale reduces all purchases of the holding in proportion,
 * so the numbers can be fractions.
 */
type Fill = { position_id: string; order_id: string; units: number; stake: number }

/** The contracts that an owner holds of one outcome. Amounts are in cents. */
export type Holding = {
  /** Hundredths of a contract. Each pays one cent if the outcome wins. */
  units: number
  /** What these units have cost. */
  stake: number
  /** The same amount, split by the balance that it was paid from. */
  stakeByPurse: Record<Purse, number>
  fills: Fill[]
  /** What the owner has paid from each balance and not got back yet. A draw returns it. */
  paid: Record<Purse, number>
  /** What earlier sales have brought beyond the cost. It is paid at settlement, unless the result is a draw. */
  gain: number
  /** The total proceeds of all sales, and the total cost of all purchases. */
  sold: number
  bought: number
}

export type Result = 'win' | 'lose' | 'draw'

/** The contracts of an accepted challenge. They can't be sold. */
export type ChallengeHolding = { order: BuyOrder; holding: Holding }

/** Everything that an owner has on one outcome, either with real money or for practice. */
export type Entry = {
  owner: string
  market_type: MarketType
  outcome: Outcome
  holding: Holding
  /** All orders that the player has placed on this outcome, oldest first. Empty for the house. */
  orders: Order[]
  /** The challenges, sent or received, in which the owner gets this outcome. */
  challenges: BuyOrder[]
  challengeHoldings: ChallengeHolding[]
  /** `paid` is what the settlement added to the owner's cash balance. */
  settled?: { at: number; result: Result; paid: number }
}

export type SettledEntry = Entry & Required<Pick<Entry, 'settled'>>

export type ParlaySide = 'taker' | 'maker'

/** An event in the history of a parlay. */
export type ParlayEvent = {
  id: string
  kind: 'created' | 'taken' | 'leg_settled' | 'settled' | 'voided' | 'cancelled'
  title: string
  detail?: string
  at: number
}

type ParlayLeg = { leg_id: string; outcome: Outcome; result?: Result }

/** One player's stake in a parlay, matched with a stake of the other side. */
export type ParlayPosition = {
  parlay_position_id: string
  owner: string
  side: ParlaySide
  stake: number
  /** The stakes of both players. The winner gets them. */
  pot: number
  result?: Result
}

/**
 * A bet on several outcomes that must all come true. The "taker" bets that they do, the "maker" that they
 * don't. One player offers a bet on either side, and others take the opposite side.
 */
export type Parlay = {
  parlay_id: string
  owner: string
  name: string
  market_type: MarketType
  side: ParlaySide
  /**
   * What the taker pays for each dollar to win. It isn't rounded to cents,
   * because many legs make small prices.
   */
  price: number
  legs: ParlayLeg[]
  offered: number
  /** The part of the offer that nobody has taken yet, in cents. */
  open: number
  positions: ParlayPosition[]
  status: 'open' | 'closed' | 'cancelled'
  events: ParlayEvent[]
  /** When the parlay was paid out or cancelled. */
  closed_at?: number
}

/** What the current task has changed. `publish` sends pushes about it. */
export type Changes = {
  entries: Set<Entry>
  parlays: Set<Parlay>
  pairs: Set<Pair>
  /**
   * Contests whose own data has changed, such as the score. If only prices have changed, the contest's pairs
   * are in `pairs` instead.
   */
  contests: Set<Contest>
  notifications: { player_id: string; news: News }[]
}

type ExchangeState = {
  /** The open markets of each contest, with the pairs that have been traded. By contest id, then by market id. */
  markets: Map<string, Map<string, Pair[]>>
  /** Each pair is listed twice, under the keys of both outcomes. */
  pairs: Map<string, Pair>
  /** Each owner's entries that aren't settled yet, by market type and outcome key. */
  entries: Map<string, Map<string, Entry>>
  /** Each player's settled entries, latest last. */
  history: Map<string, SettledEntry[]>
  /** The orders of all players, by id. Those of the house aren't listed. */
  orders: Map<string, Order>
  /** The ids of orders whose results the player has looked at. */
  reviewed: Set<string>
  parlays: Map<string, Parlay>
  changes: Changes
  /**
   * How far the house traders' estimates differ from what the score suggests, in standard deviations.
   * Markets with the same `priceGroupOf` key share one opinion, so their prices move together.
   */
  opinions: Map<string, number>
}

export function noChanges(): Changes {
  return {
    entries: new Set(),
    parlays: new Set(),
    pairs: new Set(),
    contests: new Set(),
    notifications: [],
  }
}

export const exchangeIn: (world: World) => ExchangeState = defineState(() => ({
  markets: new Map(),
  pairs: new Map(),
  entries: new Map(),
  history: new Map(),
  orders: new Map(),
  reviewed: new Set(),
  parlays: new Map(),
  changes: noChanges(),
  opinions: new Map(),
}))
