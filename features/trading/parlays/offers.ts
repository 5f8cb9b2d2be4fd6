import type { ParlayOffer } from '@quorvex/api'
import { parseAmount, roundDownToCents, roundToCents } from '@quorvex/exchange/money'

export function parlayTitle({ name, leg_count = 0 }: { name?: string; leg_count?: number }) {
  return name || `${leg_count}-leg parlay`
}

/** The amount left on an offer may contain fractions of a cent, while stakes are rounded to whole cents. */
const CENT_SLACK = 0.005

/** Returns the maximum stake on an offer, as text for the input field. */
export function maxStakeText({ your_max_stake: maxStake = 0 }: ParlayOffer): string {
  return String(roundDownToCents(maxStake))
}

/** Returns what a typed amount would risk and win on an offer. */
export function parseStake(offer: ParlayOffer, typed: string) {
  const { your_max_stake: maxStake = 0, your_max_win: maxWin = 0 } = offer
  const amount = parseAmount(typed) || 0
  const isTooMuch = amount > maxStake + CENT_SLACK
  return {
    amount,
    isTooMuch,
    canRisk: amount > 0 && !isTooMuch,
    toWin: amount > 0 && maxStake > 0 ? roundToCents((maxWin * amount) / maxStake) : 0,
  }
}
