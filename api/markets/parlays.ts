import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type {
  DevicePosition,
  Id,
  JsonObject,
  MarketType,
  OrderContextHash,
} from '../transport/wire'
import type { PortfolioEntry, PortfolioParlay } from './portfolioV2'

const markets = service('MK_SVC_API')

/** One outcome in a parlay. The odds are American, as a whole number. */
export type ParlayLeg = { order_context_hash: OrderContextHash; odds: number; title: string }

export type CreateParlayRequest = {
  legs: ParlayLeg[]
  offer_amt: number
  offer_side: 'maker' | 'taker'
  name?: string
  region: string
  location?: DevicePosition
  market_type: MarketType
}

export type JoinParlayRequest = {
  parlay_id: Id
  /** The player's stake. */
  amount: number
  region: string
  location?: DevicePosition
}

export type ParlayValidity = { valid?: boolean; errors?: string[] | Record<string, string[]> }

/** The parlay, and the player's portfolio entry for it (null if nothing is left of it). */
export type ParlayResponse = { parlay?: PortfolioParlay; portfolio_entry?: PortfolioEntry | null }

/** Another player's open parlay, with the side and the odds that the signed-in player would get. */
export type ParlayOffer = {
  parlay_id: Id
  name?: string
  leg_count: number
  market_type?: MarketType
  /** "taker" if the player would bet on the parlay, "maker" if the player would be the house. */
  your_side?: string
  /** How the player would join: "take" as the taker, "make" as the maker. */
  action?: string
  /** The player's price. */
  your_probability?: number
  /** The other side's odds, in American format. */
  their_odds?: number
  /** The highest stake that is still possible, and what it would win. */
  your_max_stake?: number
  your_max_win?: number
  legs?: { order_id: Id; title?: string }[]
  maker?: { username?: string; image?: string }
}

/** The history of one of the player's parlays. */
export type ParlayActivity = {
  parlay: {
    name?: string
    leg_count?: number
    /** "closed" once settled, "cancelled" if withdrawn. */
    status?: string
    market_type?: MarketType
    /** The part of the player's offer that nobody has taken. */
    open_amt?: number
  }
  legs?: ParlayActivityLeg[]
  positions?: ParlayPosition[]
  activity?: ParlayActivityEvent[]
  totals?: { staked?: number; potential_winnings?: number; net_winnings?: number }
}

export type ParlayActivityLeg = {
  order_id: Id
  title?: string
  settled?: boolean
  /** "win", "draw" or "lose" once settled. */
  result_ind?: string
}

export type ParlayPosition = {
  parlay_position_id: Id
  /** "maker" for the house. */
  side?: string
  probability?: number
  stake?: number
  potential_winnings?: number
  /** Set once settled. */
  result_ind?: string
  commission?: number
  net_winnings?: number
}

export type ParlayActivityEvent = {
  id: Id
  /** "created", "taken", "leg_settled", "settled", "voided", "cancelled" or another value. */
  kind: string
  title?: string
  detail?: string
  at?: string
  timing?: 'approximate'
}

export function validateParlayV2(legs: ParlayLeg[]) {
  return markets
    .postAs<ParlayValidity>('/v2/parlays/parlay/validate', { legs })
    .catch(serverMessage('Unable to validate parlay'))
}

export function createParlayV2(parlay: CreateParlayRequest) {
  return markets
    .postAs<ParlayResponse>('/v2/parlays/parlay/create', parlay)
    .catch(serverMessage('Unable to create parlay'))
}

export function takeParlayV2(stake: JoinParlayRequest) {
  return markets
    .postAs<ParlayResponse>('/v2/parlays/parlay/take', stake)
    .catch(serverMessage('Unable to take parlay'))
}

export function makeParlayV2(stake: JoinParlayRequest) {
  return markets
    .postAs<ParlayResponse>('/v2/parlays/parlay/make', stake)
    .catch(serverMessage('Unable to make parlay'))
}

export function cancelParlayV2(parlay_id: Id) {
  return markets
    .postAs<ParlayResponse>('/v2/parlays/parlay/cancel', { parlay_id })
    .catch(serverMessage('Unable to cancel parlay'))
}

export function getParlayV2(parlay_id: Id) {
  return markets
    .get(path`/v2/parlays/parlay/${parlay_id}`)
    .catch(serverMessage('Unable to get parlay'))
}

export function getOpenParlaysV2(query?: { limit?: number; market_type?: MarketType }) {
  return markets
    .getAs<{ offers?: ParlayOffer[] }>('/v2/parlays/open', query)
    .catch(serverMessage('Unable to get open parlays'))
}

export function getParlayActivityV2(parlay_id: Id) {
  return markets
    .getAs<ParlayActivity>(path`/v2/parlays/parlay/${parlay_id}/activity`)
    .catch(serverMessage('Unable to get parlay activity'))
}

export function validateParlay(parlay: JsonObject, orders: JsonObject[]) {
  return markets
    .post('/v1/parlays/parlay/validate', { parlay, orders })
    .catch(serverMessage('Unable to validate parlay'))
}

export function createParlay(parlay: JsonObject, orders: JsonObject[], options?: JsonObject) {
  return markets
    .post('/v1/parlays/parlay/create', { parlay, orders, options })
    .catch(serverMessage('Unable to create parlay'))
}

export function takeParlay(
  parlay_id: Id,
  amount: number,
  location?: DevicePosition,
  region?: string,
  promo?: boolean,
) {
  return markets
    .post('/v1/parlays/parlay/take', { parlay_id, amount, location, region, promo })
    .catch(serverMessage('Unable to take parlay'))
}

export function houseParlay(
  parlay_id: Id,
  amount: number,
  location?: DevicePosition,
  region?: string,
  promo?: boolean,
) {
  return markets
    .post('/v1/parlays/parlay/make', { parlay_id, amount, location, region, promo })
    .catch(serverMessage('Unable to house parlay'))
}

export function cancelParlay(parlay_id: Id) {
  return markets
    .post('/v1/parlays/parlay/cancel', { parlay_id })
    .catch(serverMessage('Unable to cancel parlay'))
}

export function getParlayById(parlay_id: Id) {
  return markets
    .get(path`/v1/parlays/parlay/${parlay_id}`)
    .catch(serverMessage('Unable to get parlay'))
}

export function getActiveParlays() {
  return markets.get('/v1/parlays/active').catch(serverMessage('Unable to get active parlays'))
}
