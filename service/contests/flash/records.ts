/*
 * Turns the state of a market into the figures shown to players, converting cents to coins on the
 * way out. `record` gives the prize pool, and `detail` gives the outcomes, limits and the viewer's
 * own stakes. Neither changes the market.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { type Market, marketOf, poolOf } from './market'
import { rakeOf } from './payouts'

export function record(_world: World, engagement: Engagement) {
  const market = marketOf(engagement)
  // A market that was called off has no prize. Otherwise, a pool of 40_00 loses a rake of 2_00 and
  // shows as 38.
  const pool = market.voidReason === undefined ? poolOf(market) : 0
  return { prize_pool: (pool - rakeOf(pool)) / 100 }
}

/**
 * Without a viewer, `my_entries` is empty.
 */
export function detail(_world: World, engagement: Engagement, viewer?: string) {
  const market = marketOf(engagement)
  const { outcomes, stakes, minStake, maxStake, minimumPool, winner, voidReason } = market
  return {
    outcomes: outcomes.map(({ outcome_id, label }) => ({
      flash_market_outcome_id: outcome_id,
      label,
      ...backing(market, outcome_id),
    })),
    my_entries: stakes
      .filter(({ player_id }) => player_id === viewer)
      .map(({ outcome_id, cents, returned }) => ({
        flash_market_outcome_id: outcome_id,
        stake: cents / 100,
        payout: returned === undefined ? undefined : returned / 100,
      })),
    pool_total: poolOf(market) / 100,
    min_stake: minStake / 100,
    max_stake: maxStake === undefined ? undefined : maxStake / 100,
    minimum_pool: minimumPool / 100,
    is_open: engagement.status === 'open',
    winning_outcome_id: winner?.outcome_id,
    void_reason: voidReason,
  }
}

function backing(market: Market, outcome_id: string) {
  const pool = poolOf(market)
  const backed = poolOf(market, outcome_id)
  const own = market.stakes.filter(stake => stake.outcome_id === outcome_id)
  // Refunds fill in `returned` as well, and a market can be called off after its winner is set.
  // Both conditions are needed to tell winnings from refunds.
  const isPaid = market.winner !== undefined && market.voidReason === undefined
  return {
    stake_total: backed / 100,
    player_count: new Set(own.map(({ player_id }) => player_id)).size,
    pool_share: pool > 0 ? backed / pool : 0,
    winnings: isPaid ? own.reduce((sum, { returned = 0 }) => sum + returned, 0) / 100 : undefined,
  }
}
