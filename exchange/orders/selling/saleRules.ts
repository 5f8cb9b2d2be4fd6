import type { MarketType, PortfolioEntry } from '@quorvex/api'
import type { BookLevel } from '@quorvex/exchange/board'
import { FLOAT_SLACK, roundToCents } from '@quorvex/exchange/money'

/** The smallest sale, in dollars that the player paid for the contracts. */
export const MIN_SALE_STAKE = 0.1

const MIN_SELLABLE_STAKE = 0.0001

/** The part of a held position that can be sold. */
export type SellablePart = {
  /** What it cost, in dollars. */
  stake: number
  contracts: number
  /** The average cost of a contract. */
  basis: number
  /** Whether the position also has a part that can't be sold, from head-to-head challenges. */
  hasH2H: boolean
}

/**
 * Leaves out fills from head-to-head challenges, which can't be sold: both players keep them until the game
 * settles.
 */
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
  return sellablePart(entry).stake > MIN_SELLABLE_STAKE
}

/** The expected result of a sale. Dollar amounts aren't rounded, because that happens when they are shown. */
export type SalePreview = {
  /** Contracts that sell at once, because there are bids at the asked price or better. */
  filledContracts: number
  /** Contracts that stay on offer in the order book. */
  restingContracts: number
  /** What the bids pay for the filled part. */
  cashNow: number
  /** What the resting part brings if it fills. */
  restCash: number
  totalCash: number
  /** The average price of a contract, rounded to a cent. */
  averagePrice: number
  /** What the player paid for the contracts. */
  paid: number
  pnl: number
  /** The part of `totalCash` that is paid when the sale fills. */
  paidOnFill: number
  /** The part of `totalCash` that is paid when the game settles: the profit. */
  paidAtSettlement: number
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
  let paidAtSettlement = 0
  for (const { price, size } of bids) {
    if (restingContracts <= FLOAT_SLACK || price <= 0 || price < ask - FLOAT_SLACK) break
    const taken = Math.min(restingContracts, size / price)
    restingContracts -= taken
    cashNow += taken * price
    paidAtSettlement += profitOf(taken * price, taken, basis)
  }
  const restCash = restingContracts * ask
  paidAtSettlement += profitOf(restCash, restingContracts, basis)
  const totalCash = cashNow + restCash
  const paid = contracts * basis
  return {
    filledContracts: offered - restingContracts,
    restingContracts,
    cashNow,
    restCash,
    totalCash,
    averagePrice: offered > 0 ? roundToCents(totalCash / offered) : ask,
    paid,
    pnl: totalCash - paid,
    paidOnFill: totalCash - paidAtSettlement,
    paidAtSettlement,
  }
}

/** Returns the profit on sold contracts. It is paid when the game settles. */
export function profitOf(cash: number, contracts: number, basis: number): number {
  return basis > 0 ? Math.max(0, cash - contracts * basis) : 0
}

/**
 * Converts contracts to what the player paid for them. A request to sell contains that amount instead of the
 * number of contracts.
 */
export function contractsToStake(
  contracts: number,
  basis: number,
  sellableStake: number,
  isWholePosition: boolean,
): number {
  if (isWholePosition) return sellableStake
  return Math.min(roundToCents(contracts * basis), sellableStake)
}
