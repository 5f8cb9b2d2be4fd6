import { type Contest, isOpen, sportsIn } from '@quorvex/service/sports'
import { pick, type Random, type World } from '@quorvex/service/world'
import { themeOf } from '../core/markets/chances'
import { publish } from '../core/news'
import { pairsOf } from '../core/settlement'
import type { Pair } from '../state'
import { exchangeIn } from '../state'
import { runCalendar } from './calendar'
import { isQuoted, quote, takeSome } from './maker'

/** Prices go out in bundles, as on any busy exchange. */
const TICK_MS = 100

/** How often the games go on. */
const PLAY_MS = 2_000

/** How far an opinion moves at once, in spreads: about two cents near an even price. */
const STEP = 0.05

/** Opinions come back to what everybody can see. */
const MEMORY = 0.98

const MOST_TRADES_PER_SECOND = 5

/** A tick gives up after this many opinions that have changed no price. */
const MOST_TRIES = 200

const stops = new WeakMap<World, () => void>()

/** From now on the scripted traders change about so many prices a second; 0 has them rest. */
export function keepTrading(world: World, changesPerSecond: number) {
  stops.get(world)?.()
  stops.set(world, changesPerSecond > 0 ? startTraders(world, changesPerSecond) : () => {})
}

/**
 * Scripted traders change about so many prices a second, trade with each other and with the players,
 * and let the games take place. Returns the way to stop them.
 */
function startTraders(world: World, changesPerSecond: number, random: Random = Math.random) {
  const perTick = (changesPerSecond * TICK_MS) / 1_000
  const trades = Math.min(MOST_TRADES_PER_SECOND, changesPerSecond / 4) * (TICK_MS / 1_000)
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
    for (let tries = 0; due >= 1 && tries < MOST_TRIES; tries++) {
      due -= changeMind(world, pick(random, open), random)
    }
    if (random() < trades) tradeOn(world, pick(random, open), random)
  }
  // Not a task of the clock: a test that jumps a day ahead would wait for every tick of it.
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

/** Moves one opinion and every price that follows from it. Returns how many prices have changed. */
export function changeMind(world: World, contest: Contest | undefined, random: Random): number {
  const quoted = contest ? pairsOf(world, contest).filter(isQuoted) : []
  const chosen = pickPair(quoted, random)
  if (!chosen) return 0
  const { opinions } = exchangeIn(world)
  const theme = themeOf(chosen)
  const step = random() < 0.5 ? STEP : -STEP
  opinions.set(theme, (opinions.get(theme) ?? 0) * MEMORY + step)
  const changed = quoted.filter(pair => themeOf(pair) === theme && quote(world, pair))
  // Both outcomes of a pair have a new price.
  return 2 * changed.length
}

/** Somebody takes a few dollars' worth. */
export function tradeOn(world: World, contest: Contest | undefined, random: Random) {
  const quoted = contest ? pairsOf(world, contest).filter(isQuoted) : []
  const outcome = pick(random, pickPair(quoted, random)?.outcomes ?? [])
  if (outcome) takeSome(world, outcome, 500 + Math.floor(random() * 5_500))
}

/** Most of what happens, happens on the main markets. */
function pickPair(pairs: Pair[], random: Random): Pair | undefined {
  const main = pairs.filter(({ definition }) => definition.primary_market)
  return pick(random, main.length > 0 && random() < 0.8 ? main : pairs)
}
