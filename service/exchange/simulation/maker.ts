import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { chanceOf, evenLine } from '../core/markets/chances'
import { definitionById, hasLines, type MarketDefinition } from '../core/markets/definitions'
import { storePair, subjectsOf } from '../core/markets/outcomes'
import { OutcomePair } from '../core/markets/pair'
import { bestOffer, removeFromBook } from '../core/trading/book'
import { matchOrder } from '../core/trading/matching'
import { fillWaitingPractice } from '../core/trading/practice'
import { type BuyOrder, exchangeIn, type Outcome, type Pair } from '../state'

/** The house trader that offers both outcomes of every pair, each a little above its fair price. */
const MAKER = 'house:maker'
/** The house trader that sometimes takes an offer, so that there are trades to show. */
const CROWD = 'house:crowd'

const LEVELS = 3

/** Outcomes with a smaller chance are practically decided, and the house offers nothing on them. */
const MIN_CHANCE = 0.03
/**
 * The same limit for a tournament's winner. It is lower, because in a large
 * field even outsiders have a price.
 */
const MIN_TITLE_CHANCE = 0.002

/**
 * How much the house's offers grow with a competitor's chance to win the title.
 * Most people bet on the favourites.
 */
const FAVOURITE_DEPTH = 8

/**
 * Updates the house's offers on a contest. Each market gets offers at the lines around the expected
 * result, and loses those at other lines.
 */
export function quoteContest(world: World, contest: Contest) {
  for (const [market_id, pairs] of exchangeIn(world).markets.get(contest.contest_id) ?? []) {
    const definition = definitionById(market_id)
    if (!definition) continue
    for (const subject of subjectsOf(contest, definition)) {
      const lines = linesAround(definition, evenLine(contest, definition, subject))
      const subjectPairs = pairs.filter(pair => pair.subject.id === subject.id)
      for (const line of lines) {
        if (subjectPairs.some(pair => pair.line === line)) continue
        const pair = new OutcomePair(contest, definition, subject, line)
        storePair(world, pair)
        subjectPairs.push(pair)
      }
      for (const pair of subjectPairs) {
        if (lines.includes(pair.line)) quote(world, pair)
        else withdraw(world, pair)
      }
    }
  }
}

/**
 * Returns the lines to offer: up to three for markets on the whole game, one
 * for those on a team or an athlete.
 */
function linesAround(definition: MarketDefinition, even: number): number[] {
  if (!hasLines(definition) || definition.level !== 'contest') return [even]
  return [even - 1, even, even + 1].filter(line => definition.type === 'Spread' || line > 0)
}

/** Replaces the house's offers on a pair. Returns whether the best price of either outcome has changed. */
export function quote(world: World, pair: Pair): boolean {
  const before = pair.outcomes.map(bestOffer)
  withdraw(world, pair)
  const chance = chanceOf(world, pair)
  const isOnTitle = pair.definition.event_type === 'tournament'
  const least = isOnTitle ? MIN_TITLE_CHANCE : MIN_CHANCE
  if (chance > least && chance < 1 - least) {
    const depth = depthOf(pair) * (isOnTitle ? 1 + FAVOURITE_DEPTH * chance : 1)
    for (const outcome of pair.outcomes) {
      const fair = 100 * (outcome.index === 0 ? chance : 1 - chance)
      // The house bids at least half a cent less than the fair price. That difference is its profit.
      const best = Math.ceil(fair - 0.5) - 1
      for (let level = 0; level < LEVELS; level++) {
        const price = best - level
        // The stake grows with the price, so that the number of contracts doesn't depend on it. With equal
        // stakes, a few dollars at 1¢ would offer thousands of dollars at 99¢ to the other side.
        const stake = (depth * (level + 1) * price) / 50
        if (price > 0) matchOrder(world, houseOrder(MAKER, outcome, price, Math.round(stake)))
      }
    }
  }
  fillWaitingPractice(world, pair)
  return pair.outcomes.some((outcome, index) => bestOffer(outcome) !== before[index])
}

export function isQuoted({ workingOrders }: Pair): boolean {
  return workingOrders.some(queue => queue.some(({ owner }) => owner === MAKER))
}

function withdraw(world: World, pair: Pair) {
  const offered = pair.workingOrders.flat().filter(({ owner }) => owner === MAKER)
  if (offered.length === 0) return
  for (const order of offered) removeFromBook(order)
  exchangeIn(world).changes.pairs.add(pair)
}

/** Lets the crowd buy an outcome at its best price. */
export function buyAsCrowd(world: World, outcome: Outcome, cents: number) {
  const price = bestOffer(outcome)
  if (price === undefined) return
  const order = houseOrder(CROWD, outcome, price, cents)
  matchOrder(world, order)
  removeFromBook(order)
}

/** Returns how much the house stakes at an even price, in cents. Markets on the whole game get the most. */
function depthOf({ contest, definition }: Pair): number {
  const base = definition.level === 'contest' ? 60 : 25
  const variety = Number(contest.contest_id) % 7
  return (base + 15 * variety) * 100
}

function houseOrder(owner: string, outcome: Outcome, price: number, stake: number): BuyOrder {
  return {
    kind: 'buy',
    order_id: owner,
    order_type: 'limit',
    owner,
    market_type: 'FOR_MONEY',
    outcome,
    price,
    collar: 0,
    purse: 'cash',
    stake,
    open: stake,
    spent: 0,
    status: 'working',
    events: [],
  }
}
