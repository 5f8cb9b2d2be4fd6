import type { MarketType, PortfolioEntry } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import { FLOAT_SLACK, toCents } from '@quorvex/exchange/money'

/** Dollars: the smallest stake that one sale may release. */
export const MIN_SALE_STAKE = 0.1

const LEAST_STAKE = 0.0001

/** What can be sold of a held position. */
export type SellablePart = {
  /** Dollars that it cost. */
  stake: number
  contracts: number
  /** What a contract cost on average. */
  basis: number
  /** A part is held against one player, and stays until the game settles. */
  hasH2H: boolean
}

/** Fills that are held against one player can't be sold: they stay until the game settles. */
export function sellablePart(entry: PortfolioEntry | null | undefined): SellablePart {
  const { positions = [], h2h_challenges = [] } = entry ?? {}
  let stake = 0
  let contracts = 0
  for (const { position, price, challenger } of positions) {
    if (challenger || !(position > 0) || !(price > 0)) continue
    stake += position
    contracts += position / price
  }
  const hasH2H = h2h_challenges.length > 0 || positions.some(({ challenger }) => challenger)
  return { stake, contracts, basis: contracts > 0 ? stake / contracts : 0, hasH2H }
}

/** Practice positions can't be sold. */
export function isSellable(
  entry: PortfolioEntry | null | undefined,
  fallbackMarketType?: MarketType,
): boolean {
  if ((entry?.market_type ?? fallbackMarketType) === 'FREE') return false
  return sellablePart(entry).stake > LEAST_STAKE
}

/** What a sale would bring, in dollars that are rounded only where they are shown. */
export type SalePreview = {
  /** Contracts that the bids take at the asked price or better. */
  filledContracts: number
  /** Contracts that wait on the book. */
  restingContracts: number
  /** What the bids pay for the filled part. */
  cashNow: number
  /** What the resting part brings if it is taken. */
  restCash: number
  totalCash: number
  /** What a contract brings on average, to a whole cent. */
  averagePrice: number
  /** What the contracts cost. */
  paid: number
  pnl: number
  /** What comes back once the sale has filled … */
  backNow: number
  /** … and what only when the game settles: the gain of a sale above cost. */
  atSettlement: number
}

export function previewSell(
  bids: BookLevel[],
  contracts: number,
  ask: number,
  basis: number,
): SalePreview {
  const offered = Math.max(0, contracts)
  let restingContracts = offered
  let cashNow = 0
  let atSettlement = 0
  for (const { price, size } of bids) {
    if (restingContracts <= FLOAT_SLACK || price <= 0 || price < ask - FLOAT_SLACK) break
    const taken = Math.min(restingContracts, size / price)
    restingContracts -= taken
    cashNow += taken * price
    atSettlement += gainOf(taken * price, taken, basis)
  }
  const restCash = restingContracts * ask
  atSettlement += gainOf(restCash, restingContracts, basis)
  const totalCash = cashNow + restCash
  const paid = contracts * basis
  return {
    filledContracts: offered - restingContracts,
    restingContracts,
    cashNow,
    restCash,
    totalCash,
    averagePrice: offered > 0 ? toCents(totalCash / offered) : ask,
    paid,
    pnl: totalCash - paid,
    backNow: totalCash - atSettlement,
    atSettlement,
  }
}

/** What contracts have brought beyond their cost. It comes only when the game settles. */
export function gainOf(cash: number, contracts: number, basis: number): number {
  return basis > 0 ? Math.max(0, cash - contracts * basis) : 0
}

/** The stake that a sale releases: this, not contracts, is what the service is told. */
export function contractsToStake(
  contracts: number,
  basis: number,
  sellableStake: number,
  isWholePosition: boolean,
): number {
  if (isWholePosition) return sellableStake
  return Math.min(toCents(contracts * basis), sellableStake)
}
