import { downToCents, FLOAT_SLACK } from '@quorvex/exchange/money'
import { contractsToStake, MIN_SALE_STAKE, type SellablePart } from '@quorvex/exchange/orders'
import { amountOf } from '../fields/entries'

const NOTHING_LEFT = 0.0001

const SHARES = [
  { label: '25%', share: 0.25 },
  { label: '50%', share: 0.5 },
  { label: '75%', share: 0.75 },
  { label: 'Max', share: 1 },
]

/** The parts of a position that are sold at one tap, as texts for the amount; empty when too small. */
export function saleChoices(held: number) {
  return SHARES.map(({ label, share }) => ({
    label,
    text: wholeText(held * share),
    isMax: share === 1,
  }))
}

/** All of so many contracts, as the ticket's amount writes them. */
export function wholeText(contracts: number): string {
  const whole = downToCents(contracts)
  return whole > 0 ? String(whole) : ''
}

/** What the player wants to sell. */
export type SaleAmount = {
  contracts: number
  /** Dollars of the position's cost that the sale releases. */
  stake: number
  problem?: 'too many' | 'too small'
}

/** "Max" sells all there is: the contracts that its text names are rounded down. */
export function saleAmount(text: string, isMax: boolean, held: SellablePart): SaleAmount {
  const contracts = amountOf(text)
  const stake = contractsToStake(contracts, held.basis, held.stake, isMax)
  if (contracts > held.contracts + FLOAT_SLACK) return { contracts, stake, problem: 'too many' }
  if (contracts > 0 && stake < MIN_SALE_STAKE) return { contracts, stake, problem: 'too small' }
  return { contracts, stake }
}

/** Held against one player alone: nothing of it can be sold. */
export function isChallengeOnly({ hasH2H, stake }: SellablePart): boolean {
  return hasH2H && stake <= NOTHING_LEFT
}
