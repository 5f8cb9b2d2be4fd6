import { splitCents, type World } from '@quorvex/service/world'
import type { Engagement, Standing } from '../core/engagement'
import { award, takeFee } from '../core/money'
import { activeEntries } from '../core/records'
import { finish } from '../core/stages'
import { type Market, marketOf, poolOf } from './market'

/** The fee, as a fraction of every pool that is paid out. */
const RAKE_RATE = 0.05

export function rakeOf(pool: number): number {
  return Math.round(pool * RAKE_RATE)
}

/**
 * Returns what the backers of an outcome share if it wins. If nobody has staked on anything else, they get
 * their stakes back without a fee.
 */
function payoutPool(pool: number, backed: number): number {
  return backed === pool ? pool : pool - rakeOf(pool)
}

/** Returns what a new stake of `cents` would pay on each outcome. The pool includes that stake. */
export function quote(market: Market, cents: number) {
  const pool = poolOf(market)
  const after = pool + cents
  const rake = rakeOf(after)
  return {
    quotes: market.outcomes.map(({ outcome_id }) => {
      const backed = poolOf(market, outcome_id)
      const payout = Math.floor((payoutPool(after, backed + cents) * cents) / (backed + cents))
      return {
        flash_market_outcome_id: outcome_id,
        estimated_payout: payout / 100,
        estimated_odds: payout / cents,
        market_odds: backed > 0 ? payoutPool(pool, backed) / backed : undefined,
      }
    }),
    pool_total_after: after / 100,
    rake: rake / 100,
    rake_pct: RAKE_RATE,
  }
}

/** Pays the pool, minus the fee, to those who staked on the winner. */
export function payOut(world: World, engagement: Engagement) {
  const market = marketOf(engagement)
  const { winner, stakes } = market
  if (!winner) return
  const pot = poolOf(market)
  const fee = rakeOf(pot)
  takeFee(world, engagement, fee)
  const parts = splitCents(
    pot - fee,
    stakes.map(({ outcome_id, cents }) => (outcome_id === winner.outcome_id ? cents : 0)),
  )
  stakes.forEach((stake, index) => {
    const { player_id } = stake
    const entry = engagement.entries.get(player_id)
    stake.returned = parts[index] ?? 0
    if (entry && stake.returned > 0) award(world, engagement, entry, stake.returned)
  })
  finish(world, engagement, { pot, fee, paid: pot - fee })
}

/** The score is the player's profit, or 0 until there is a result. */
export function standings(_world: World, engagement: Engagement): Standing[] {
  const market = marketOf(engagement)
  return activeEntries(engagement).map(({ entry_id, player_id }) => {
    const own = market.stakes.filter(stake => stake.player_id === player_id)
    const staked = own.reduce((sum, { cents }) => sum + cents, 0)
    const returned = own.reduce((sum, stake) => sum + (stake.returned ?? 0), 0)
    const isOver = own.some(stake => stake.returned !== undefined)
    return {
      entry_id,
      player_id,
      score: isOver ? (returned - staked) / 100 : 0,
      detail: isOver
        ? { settled_winnings: returned / 100 }
        : {
            open_stake: staked / 100,
            open_potential: Math.max(0, bestReturn(market, player_id) - staked) / 100,
          },
    }
  })
}

/** Returns the most that the player would get if the market were settled now. */
function bestReturn(market: Market, player_id: string): number {
  const pool = poolOf(market)
  const returns = market.outcomes.map(({ outcome_id }) => {
    const own = poolOf(
      { ...market, stakes: market.stakes.filter(stake => stake.player_id === player_id) },
      outcome_id,
    )
    const backed = poolOf(market, outcome_id)
    return own && Math.floor((payoutPool(pool, backed) * own) / backed)
  })
  return Math.max(0, ...returns)
}
