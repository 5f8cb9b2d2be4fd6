import type { World } from '@quorvex/service/world'
import { parlayTitle } from '../core/parlayNames'
import { positionPayout } from '../core/parlays'
import { exchangeIn } from '../state'

/** Money that the end of a trade has paid into a player's cash balance. */
export type Payout = { payout_id: string; title: string; cents: number; at: number }

export function payoutsOf(world: World, player_id: string): Payout[] {
  const { history, parlays } = exchangeIn(world)
  const trades = (history.get(player_id) ?? []).map(({ outcome, orders, settled }) => ({
    // An outcome is settled only once, so the id of its first order can identify the payout.
    payout_id: orders[0]?.order_id ?? '',
    title: outcome.title,
    cents: settled.paid,
    at: settled.at,
  }))
  const wagers = [...parlays.values()].flatMap(parlay => {
    const { closed_at, market_type, positions } = parlay
    if (closed_at === undefined || market_type === 'FREE') return []
    return positions
      .filter(({ owner }) => owner === player_id)
      .map(position => ({
        payout_id: position.parlay_position_id,
        title: parlayTitle(parlay),
        cents: positionPayout(position),
        at: closed_at,
      }))
  })
  return [...trades, ...wagers].filter(({ cents }) => cents > 0)
}
