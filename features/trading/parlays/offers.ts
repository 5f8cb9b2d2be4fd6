import type { ParlayOffer } from '@quorvex/api'
import { downToCents, toCents, typedAmount } from '@quorvex/exchange/money'

export function parlayTitle({ name, leg_count = 0 }: { name?: string; leg_count?: number }) {
  return name || `${leg_count}-leg parlay`
}

/** What is left of an offer need not be whole cents, but a stake is. */
const CENT_SLACK = 0.005

/** The most that can be risked on an offer, as the player would type it. */
export function largestStake({ your_max_stake: most = 0 }: ParlayOffer): string {
  return String(downToCents(most))
}

/** What a typed amount would risk and win on an offer. */
export function stakeOn(offer: ParlayOffer, typed: string) {
  const { your_max_stake: most = 0, your_max_win: mostWon = 0 } = offer
  const amount = typedAmount(typed) || 0
  const isTooMuch = amount > most + CENT_SLACK
  return {
    amount,
    isTooMuch,
    canRisk: amount > 0 && !isTooMuch,
    toWin: amount > 0 && most > 0 ? toCents((mostWon * amount) / most) : 0,
  }
}
