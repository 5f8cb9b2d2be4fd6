import { FLOAT_SLACK, roundDownToCents } from '@quorvex/exchange/money'
import { contractsToStake, MIN_SALE_STAKE, type SellablePart } from '@quorvex/exchange/orders'
import { amountOrZero } from '../fields/entries'

const MIN_SELLABLE = 0.0001

const COMMON_SHARES = [
  { label: '25%', share: 0.25 },
  { label: '50%', share: 0.5 },
  { label: '75%', share: 0.75 },
  { label: 'Max', share: 1 },
]

/**
 * Returns the choices for selling a common share of a position. `text` is the amount to enter. It is empty if
 * that share is too small to sell.
 */
export function saleChoices(held: number) {
  return COMMON_SHARES.map(({ label, share }) => ({
    label,
    text: formatContractsInput(held * share),
    isMax: share === 1,
  }))
}

/** Formats a number of contracts for the amount field, rounded down to two decimals. */
export function formatContractsInput(contracts: number): string {
  const rounded = roundDownToCents(contracts)
  return rounded > 0 ? String(rounded) : ''
}

/** The contracts that the player wants to sell. */
export type SaleAmount = {
  contracts: number
  /** The cost of these contracts, in dollars. */
  stake: number
  problem?: 'too many' | 'too small'
}

/** Parses the amount to sell. "Max" sells the whole position, even though its text is rounded down. */
export function saleAmount(text: string, isMax: boolean, held: SellablePart): SaleAmount {
  const contracts = amountOrZero(text)
  const stake = contractsToStake(contracts, held.basis, held.stake, isMax)
  if (contracts > held.contracts + FLOAT_SLACK) return { contracts, stake, problem: 'too many' }
  if (contracts > 0 && stake < MIN_SALE_STAKE) return { contracts, stake, problem: 'too small' }
  return { contracts, stake }
}

/** Whether the whole position comes from head-to-head challenges, which can't be sold. */
export function isChallengeOnly({ hasH2H, stake }: SellablePart): boolean {
  return hasH2H && stake <= MIN_SELLABLE
}
