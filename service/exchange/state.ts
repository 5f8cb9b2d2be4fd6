import type { News } from '@quorvex/service/players'
import type { Contest } from '@quorvex/service/sports'
import { type Purse, stateIn, type World } from '@quorvex/service/world'
import type { MarketDefinition } from './core/markets/definitions'

/** The two books: real money, and practice coins. */
export type MarketType = 'FOR_MONEY' | 'FREE'

/** One of the two sides of a pair. */
export type Side = 0 | 1

export type Outcome = {
  /** "team:100123:102:home:team:1007:-3.5", character for character as the app builds it. */
  key: string
  title: string
  /** "away", "over", "yes" and so on. */
  side: string
  side_type: string
  side_id: string
  line: number
  pair: Pair
  index: Side
}

/** Whom a market is about: an athlete or a competitor of a tournament. */
export type Subject = { id: string; name: string }

/**
 * Two outcomes of which exactly one comes true. Whoever buys the one bets against a buyer of the
 * other, so both share one book.
 */
export type Pair = {
  readonly contest: Contest
  readonly definition: MarketDefinition
  readonly subject: Subject
  /** Told from the first side's view. */
  readonly line: number
  readonly outcomes: readonly [Outcome, Outcome]
  /** The working orders that would gain from each side, best price first, then oldest first. */
  readonly working: readonly [Order[], Order[]]
  entries: Entry[]
  trades: Trade[]
  /** Cents traded. */
  volume: number
  /** The first side's last price before the contest started. */
  closing?: number
  /** What each side cost when the market closed. */
  lastOffers?: [number | undefined, number | undefined]
}

/** `price` is what the first side cost, and `paid` what the contracts cost on each side, in cents. */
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
  /** Cents. */
  amount?: number
  /** Cents of a sale that are paid only when the game settles. */
  held?: number
  /** Cents a contract. */
  price?: number
  units?: number
}

type OrderBase = {
  order_id: string
  /** A player's id, or the name of a house trader. */
  owner: string
  market_type: MarketType
  outcome: Outcome
  /** Cents a contract. */
  price: number
  /** How many cents past the price the order may fill. */
  collar: number
  /** Cents of a buy that are not spent yet; units of a sale that are not sold yet. */
  open: number
  status: OrderStatus
  cancel_type?: 'cancelled' | 'expired' | 'declined' | 'closed'
  expires_at?: number
  /** Calls the expiry off. */
  callOff?: () => void
  events: OrderEvent[]
}

export type BuyOrder = OrderBase & {
  kind: 'buy'
  order_type: 'market' | 'limit' | 'h2h'
  purse: Purse
  stake: number
  /** Cents spent. */
  called: number
  /** The other player of a challenge. */
  opponent?: string
}

export type SaleOrder = OrderBase & {
  kind: 'sale'
  units: number
  /** What the contracts that are not sold yet have cost. */
  cost: number
}

export type Order = BuyOrder | SaleOrder

/** One purchase. A later sale takes its share of every fill, so these need not be whole cents. */
type Fill = { position_id: string; order_id: string; units: number; stake: number }

/** What one owner holds of an outcome. Amounts are cents. */
export type Holding = {
  /** Hundredths of a contract, each of which pays one cent. */
  units: number
  /** What these have cost. */
  stake: number
  /** The same, by the purse that it came from. */
  staked: Record<Purse, number>
  fills: Fill[]
  /** What the owner has put in from each purse and not got back yet: a draw returns it. */
  paid: Record<Purse, number>
  /** What earlier sales brought beyond their cost. It is paid at settlement, unless it's a draw. */
  gain: number
  /** All that sales have brought, and all that purchases have cost. */
  sold: number
  bought: number
}

export type Result = 'win' | 'lose' | 'draw'

/** Contracts between two players, which can't be sold. */
export type Duel = { order: BuyOrder; holding: Holding }

/** One outcome in one book of one owner. */
export type Entry = {
  owner: string
  market_type: MarketType
  outcome: Outcome
  holding: Holding
  /** Every order that a player ever placed here, the oldest first. The house keeps none. */
  orders: Order[]
  /** The challenges in which the owner gets this outcome, sent or received. */
  challenges: BuyOrder[]
  duels: Duel[]
  /** `paid` is what it brought into the owner's cash. */
  settled?: { at: number; result: Result; paid: number }
}

export type SettledEntry = Entry & Required<Pick<Entry, 'settled'>>

export type ParlaySide = 'taker' | 'maker'

/** A dated piece of a parlay's story. */
export type ParlayEvent = {
  id: string
  kind: 'created' | 'taken' | 'leg_settled' | 'settled' | 'voided' | 'cancelled'
  title: string
  detail?: string
  at: number
}

type ParlayLeg = { leg_id: string; outcome: Outcome; result?: Result }

/** One player's stake against another's. */
export type ParlayPosition = {
  parlay_position_id: string
  owner: string
  side: ParlaySide
  stake: number
  /** What both have put in: the winner gets it. */
  pot: number
  result?: Result
}

/**
 * Several outcomes that must all come true. The "taker" backs that they do, the "maker" houses it. One
 * player offers a side, others take the opposite one.
 */
export type Parlay = {
  parlay_id: string
  owner: string
  name: string
  market_type: MarketType
  side: ParlaySide
  /** What the taker pays for a dollar. It is no whole cent: many legs make small prices. */
  price: number
  legs: ParlayLeg[]
  offered: number
  /** Cents of the offer that nobody has taken. */
  open: number
  positions: ParlayPosition[]
  status: 'open' | 'closed' | 'cancelled'
  events: ParlayEvent[]
  /** When everything was paid. */
  closed_at?: number
}

/** What the work in hand has changed, and nobody has been told of yet. */
export type Changes = {
  entries: Set<Entry>
  parlays: Set<Parlay>
  pairs: Set<Pair>
  /** Those that have changed in more than their pairs. */
  contests: Set<Contest>
  notices: { player_id: string; news: News }[]
}

type ExchangeState = {
  /** The markets that are open on each contest, and their pairs that have been used. */
  markets: Map<string, Map<string, Pair[]>>
  /** By the keys of both outcomes. */
  pairs: Map<string, Pair>
  /** Each owner's entries that are not settled yet, by book and outcome. */
  entries: Map<string, Map<string, Entry>>
  /** Each player's entries that have settled, the latest last. */
  history: Map<string, SettledEntry[]>
  /** Players' orders. */
  orders: Map<string, Order>
  /** The orders whose results their players have seen. */
  reviewed: Set<string>
  parlays: Map<string, Parlay>
  changes: Changes
  /**
   * What the house traders have come to think, beyond what everybody can know: by contest and theme,
   * in spreads. All lines of one theme move together, as they would on any market.
   */
  opinions: Map<string, number>
}

export function noChanges(): Changes {
  return {
    entries: new Set(),
    parlays: new Set(),
    pairs: new Set(),
    contests: new Set(),
    notices: [],
  }
}

export const exchangeIn: (world: World) => ExchangeState = stateIn(() => ({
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
