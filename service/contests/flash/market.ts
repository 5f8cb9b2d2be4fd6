import { Cents, fields, List, Optional, Text, validatorFor } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement } from '../core/engagement'
import { findOrCreateEntry, refuseIfFull, requireOpenEntries } from '../core/entries'
import { pay, purseFor, requireFunds } from '../core/money'
import { cancel, grade, hasSinglePayer, lock } from '../core/stages'

/** A question with outcomes to stake on. Amounts are in cents. */
export type Market = {
  outcomes: Outcome[]
  stakes: Stake[]
  minStake: number
  /** Missing if there is no limit. */
  maxStake?: number
  /** If the pool is smaller than this when entries close, all stakes are refunded. */
  minimumPool: number
  winner?: Outcome
  voidReason?: string
}

export type Outcome = { outcome_id: string; label: string }

/** `returned` is missing until the market is settled or called off. */
type Stake = { player_id: string; outcome_id: string; cents: number; returned?: number }

const MIN_STAKE = 1_00

const readMarket = validatorFor(
  fields({
    outcomes: List(Text(80), 20),
    min_stake: Optional(Cents),
    max_stake: Optional(Cents),
    minimum_pool: Optional(Cents),
  }),
)

export const { of: marketOf, set: setMarket } = defineContestState<Market>()

export function create(world: World, engagement: Engagement, given: ContestFields) {
  const { outcomes, min_stake, max_stake, minimum_pool = 0 } = readMarket(given)
  if (outcomes.length < 2) throw new Refusal(400, 'A flash market needs at least two outcomes.')
  // The app shows flash markets in Zelto Coins, the play money, so players must stake them.
  engagement.market_type = 'FREE'
  engagement.entryCost = 0
  setMarket(engagement, {
    outcomes: outcomes.map(label => ({ outcome_id: world.newId(), label })),
    stakes: [],
    minStake: min_stake || MIN_STAKE,
    maxStake: max_stake || undefined,
    minimumPool: minimum_pool,
  })
}

export function poolOf({ stakes }: Market, outcome_id?: string): number {
  return stakes
    .filter(stake => outcome_id === undefined || stake.outcome_id === outcome_id)
    .reduce((sum, { cents }) => sum + cents, 0)
}

function outcomeIn({ outcomes }: Market, outcome_id: string): Outcome {
  const outcome = outcomes.find(each => each.outcome_id === outcome_id)
  if (!outcome) throw new Refusal(404, 'This market has no such outcome.')
  return outcome
}

/** Stakes on an outcome. A player's first stake also enters them into the contest. */
export function stakeOn(
  world: World,
  engagement: Engagement,
  player_id: string,
  { outcome_id, cents }: { outcome_id: string; cents: number },
) {
  const market = marketOf(engagement)
  const { minStake, maxStake = Infinity } = market
  requireOpenEntries(engagement)
  outcomeIn(market, outcome_id)
  if (cents < minStake) throw new Refusal(409, `Stake at least Z${minStake / 100}.`)
  if (cents > maxStake) throw new Refusal(409, `Stake at most Z${maxStake / 100}.`)
  refuseIfFull(engagement, player_id)
  const purse = purseFor(engagement, false)
  requireFunds(world, player_id, purse, cents)
  pay(world, engagement, findOrCreateEntry(world, engagement, player_id), { purse, cents })
  market.stakes.push({ player_id, outcome_id, cents })
}

export function refundSmallPool(world: World, engagement: Engagement) {
  const market = marketOf(engagement)
  if (poolOf(market) < market.minimumPool) {
    callOff(world, engagement, 'the pool stayed below its minimum')
  }
}

/** Closes the market with the winning outcome, and pays out the pool or refunds it. */
export function resolve(world: World, engagement: Engagement, outcome_id: string) {
  const market = marketOf(engagement)
  const winner = outcomeIn(market, outcome_id)
  if (engagement.status === 'draft') throw new Refusal(409, 'This market hasn’t opened.')
  lock(world, engagement)
  if (engagement.status !== 'locked') throw new Refusal(409, 'This market is over.')
  market.winner = winner
  const reason = reasonToCallOff(engagement, market, winner)
  if (reason) callOff(world, engagement, reason)
  else grade(world, engagement)
}

/**
 * Returns why the pool has to be refunded, or undefined. There is only something to win if at least two
 * players have staked, on the winner and on other outcomes.
 */
function reasonToCallOff(engagement: Engagement, market: Market, { outcome_id }: Outcome) {
  const pool = poolOf(market)
  const backed = poolOf(market, outcome_id)
  if (pool === 0) return undefined
  if (hasSinglePayer(engagement)) return 'nobody else had staked anything'
  if (backed === 0) return 'nobody had backed the winner'
  return backed === pool ? 'everybody had backed the winner' : undefined
}

export function callOff(world: World, engagement: Engagement, reason: string) {
  marketOf(engagement).voidReason = reason
  cancel(world, engagement)
}

/** Stores why the market was cancelled, and that each stake was refunded. The market's page shows both. */
export function recordRefunds(engagement: Engagement) {
  const market = marketOf(engagement)
  market.voidReason ??= 'the organizer called it off'
  for (const stake of market.stakes) stake.returned = stake.cents
}
