import type { MarketType, PortfolioEntry } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import { LEAST_POSITION, type PositionPart, partsOf } from '@quorvex/exchange/books'
import { FLOAT_SLACK, splitProceeds, toCents } from '@quorvex/exchange/money'

/** Dollars: the smallest stake that one sale may release. */
export const MIN_SALE_STAKE = 0.1

/** For whoever sells what they have more of on order: another order is never taken back by a sale. */
export const STILL_BUYING =
  'Selling doesn’t stop what you still have on order here: it goes on buying until you cancel it.'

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

export function sellablePart(entry: PortfolioEntry | null | undefined): SellablePart {
  const { free, headToHead } = partsOf(entry ?? {})
  return { ...free, basis: costOfOne(free), hasH2H: headToHead.contracts > 0 }
}

/** What a contract of the position has cost, on sale already or not. Challenges are no part of it. */
export function basisOf(entry: PortfolioEntry): number {
  return costOfOne(partsOf(entry).onBook)
}

function costOfOne({ stake, contracts }: PositionPart): number {
  return contracts > LEAST_POSITION ? stake / contracts : 0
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
  /** The least that the filled part brings. */
  cashNow: number
  /** What the resting part brings if it is taken. */
  restCash: number
  totalCash: number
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
  for (const { price, size } of bids) {
    if (restingContracts <= FLOAT_SLACK || price <= 0 || price < ask - FLOAT_SLACK) break
    restingContracts -= Math.min(restingContracts, size / price)
  }
  const filledContracts = offered - restingContracts
  const cashNow = filledContracts * ask
  const restCash = restingContracts * ask
  const totalCash = cashNow + restCash
  const paid = contracts * basis
  return {
    filledContracts,
    restingContracts,
    cashNow,
    restCash,
    totalCash,
    paid,
    pnl: totalCash - paid,
    ...splitProceeds(totalCash, paid),
  }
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
