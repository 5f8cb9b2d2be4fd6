import { type Contest, isOpen, sportsIn } from '@quorvex/service/sports'
import { pick, type Random, type World } from '@quorvex/service/world'
import { priceGroupOf } from '../core/markets/chances'
import { publish } from '../core/publish'
import { pairsOf } from '../core/settlement'
import type { Pair } from '../state'
import { exchangeIn } from '../state'
import { runCalendar } from './calendar'
import { buyAsCrowd, isQuoted, quote } from './maker'

/** Price changes are published in batches, one each tick. */
const TICK_MS = 100

/** How often the simulation continues the games. */
const PLAY_MS = 2_000

/**
 * The house traders have an opinion on each result, which moves their prices away from what the score
 * suggests. Each change moves an opinion by this many standard deviations of the result. A price near
 * 50¢ then moves by about two cents.
 */
const OPINION_STEP = 0.05

/**
 * An opinion is multiplied by this before each change, so that prices tend to
 * return to what the score suggests.
 */
const OPINION_DECAY = 0.98

const MAX_TRADES_PER_SECOND = 5

/**
 * The most opinions that change in one tick. Opinions change until enough prices have changed, but some of
 * them don't change any price. Without a limit, the loop might not end.
 */
const MAX_OPINIONS_PER_TICK = 200

const stops = new WeakMap<World, () => void>()

/** Lets scripted traders change about this many prices a second from now on. 0 stops them. */
export function keepTrading(world: World, changesPerSecond: number) {
  stops.get(world)?.()
  stops.set(world, changesPerSecond > 0 ? startTraders(world, changesPerSecond) : () => {})
}

/**
 * Starts the scripted traders. They change about this many prices a second, trade with each other and with
 * players, and let the games take place. Returns a function that stops them.
 */
function startTraders(world: World, changesPerSecond: number, random: Random = Math.random) {
  const perTick = (changesPerSecond * TICK_MS) / 1_000
  const trades = Math.min(MAX_TRADES_PER_SECOND, changesPerSecond / 4) * (TICK_MS / 1_000)
  let due = 0
  let playedAt = world.clock.now()
  function tick() {
    const now = world.clock.now()
    if (now - playedAt >= PLAY_MS) {
      runCalendar(world, now - playedAt, random)
      playedAt = now
    }
    const open = [...sportsIn(world).contests.values()].filter(isOpen)
    due += perTick
    for (let tries = 0; due >= 1 && tries < MAX_OPINIONS_PER_TICK; tries++) {
      due -= changeOpinion(world, pick(random, open), random)
    }
    if (random() < trades) tradeRandomly(world, pick(random, open), random)
  }
  // An interval instead of a task on the world's clock: a test that moves the clock by a day
  // would run every tick of that day.
  const timer = setInterval(() => {
    try {
      publish(world, tick)
    } catch (error) {
      world.clock.onFailure(error)
    }
    world.outbox.flush()
  }, TICK_MS)
  timer.unref()
  return () => clearInterval(timer)
}

/**
 * Changes the traders' opinion on one result, and all prices that depend on it.
 * Returns how many prices have changed.
 */
export function changeOpinion(world: World, contest: Contest | undefined, random: Random): number {
  const quoted = contest ? pairsOf(world, contest).filter(isQuoted) : []
  const chosen = pickPair(quoted, random)
  if (!chosen) return 0
  const { opinions } = exchangeIn(world)
  const priceGroup = priceGroupOf(chosen)
  const step = random() < 0.5 ? OPINION_STEP : -OPINION_STEP
  opinions.set(priceGroup, (opinions.get(priceGroup) ?? 0) * OPINION_DECAY + step)
  const changed = quoted.filter(pair => priceGroupOf(pair) === priceGroup && quote(world, pair))
  // A pair has two outcomes, each with its own price.
  return 2 * changed.length
}

/** Lets the crowd buy a few dollars' worth of some outcome. */
export function tradeRandomly(world: World, contest: Contest | undefined, random: Random) {
  const quoted = contest ? pairsOf(world, contest).filter(isQuoted) : []
  const outcome = pick(random, pickPair(quoted, random)?.outcomes ?? [])
  if (outcome) buyAsCrowd(world, outcome, 500 + Math.floor(random() * 5_500))
}

/** Picks a random pair, most often one of the main markets. */
function pickPair(pairs: Pair[], random: Random): Pair | undefined {
  const main = pairs.filter(({ definition }) => definition.primary_market)
  return pick(random, main.length > 0 && random() < 0.8 ? main : pairs)
}
