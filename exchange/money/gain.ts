import { toCents } from './cents'

/** What "to win" means wherever a bet is told: what it would pay beyond its cost. */
export function gainOf(payout = 0, cost = 0): number {
  return toCents(Math.max(0, payout - cost))
}
