import { Cents, fields, List, Optional, readerOf, Text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { checkOpen, checkPlace, enter } from '../core/entries'
import type { Given } from '../core/given'
import { checkMeans, pay, purseFor } from '../core/money'
import { playState } from '../core/playState'
import { cancel, grade, isAlone, lock } from '../core/stages'

/** One question whose stakes share one pool. Amounts are cents. */
export type Market = {
  outcomes: Outcome[]
  stakes: Stake[]
  minStake: number
  /** Nothing when a stake may be as large as the player likes. */
  maxStake?: number
  /** With less in the pool nothing is played for. */
  minimumPool: number
  winner?: Outcome
  voidReason?: string
}

export type Outcome = { outcome_id: string; label: string }

/** `returned` is what came back of it, once that is known. */
type Stake = { player_id: string; outcome_id: string; cents: number; returned?: number }

const SMALLEST_STAKE = 1_00

const readMarket = readerOf(
  fields({
    outcomes: List(Text(80), 20),
    min_stake: Optional(Cents),
    max_stake: Optional(Cents),
    minimum_pool: Optional(Cents),
  }),
)

export const { of: marketOf, set: setMarket } = playState<Market>()

export function create(world: World, engagement: Engagement, given: Given) {
  const { outcomes, min_stake, max_stake, minimum_pool = 0 } = readMarket(given)
  if (outcomes.length < 2) throw new Refusal(400, 'A flash market needs at least two outcomes.')
  // Its page counts in Zelto Coins, so these are what is staked.
  engagement.market_type = 'FREE'
  engagement.entryCost = 0
  setMarket(engagement, {
    outcomes: outcomes.map(label => ({ outcome_id: world.newId(), label })),
    stakes: [],
    minStake: min_stake || SMALLEST_STAKE,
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

/** Every stake fills at once. Whoever stakes is in. */
export function stakeOn(
  world: World,
  engagement: Engagement,
  player_id: string,
  { outcome_id, cents }: { outcome_id: string; cents: number },
) {
  const market = marketOf(engagement)
  const { minStake, maxStake = Infinity } = market
  checkOpen(engagement)
  outcomeIn(market, outcome_id)
  if (cents < minStake) throw new Refusal(409, `Stake at least Z${minStake / 100}.`)
  if (cents > maxStake) throw new Refusal(409, `Stake at most Z${maxStake / 100}.`)
  checkPlace(engagement, player_id)
  const purse = purseFor(engagement, false)
  checkMeans(world, player_id, purse, cents)
  pay(world, engagement, enter(world, engagement, player_id), { purse, cents })
  market.stakes.push({ player_id, outcome_id, cents })
}

/** A pool that stayed too small goes back to those who made it. */
export function checkPool(world: World, engagement: Engagement) {
  const market = marketOf(engagement)
  if (poolOf(market) < market.minimumPool) {
    callOff(world, engagement, 'the pool stayed below its minimum')
  }
}

/** Stakes end with the result, and the pool is paid out on it. */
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

/** A pool is played for by those who backed the winner and those who didn't. */
function reasonToCallOff(engagement: Engagement, market: Market, { outcome_id }: Outcome) {
  const pool = poolOf(market)
  const backed = poolOf(market, outcome_id)
  if (pool === 0) return undefined
  if (isAlone(engagement)) return 'nobody else had staked anything'
  if (backed === 0) return 'nobody had backed the winner'
  return backed === pool ? 'everybody had backed the winner' : undefined
}

export function callOff(world: World, engagement: Engagement, reason: string) {
  marketOf(engagement).voidReason = reason
  cancel(world, engagement)
}

/** Whoever calls it off, the page says so, and what came back. */
export function giveBack(engagement: Engagement) {
  const market = marketOf(engagement)
  market.voidReason ??= 'the organizer called it off'
  for (const stake of market.stakes) stake.returned = stake.cents
}
