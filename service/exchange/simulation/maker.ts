import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { chanceOf, evenLine } from '../core/markets/chances'
import { definitionById, type MarketDefinition, takesLine } from '../core/markets/definitions'
import { listPair, subjectsOf } from '../core/markets/outcomes'
import { TwoOutcomes } from '../core/markets/pair'
import { bestOffer, leaveBook } from '../core/trading/book'
import { work } from '../core/trading/matching'
import { fillWaitingPractice } from '../core/trading/practice'
import { type BuyOrder, exchangeIn, type Outcome, type Pair } from '../state'

/** Always ready to take the other side of a bet, a little below the fair price. */
const MAKER = 'house:maker'
/** Takes what is on offer now and then, so that there are trades to look back at. */
const CROWD = 'house:crowd'

const LEVELS = 3

/** Beyond these a result is as good as certain, and nobody offers anything. */
const LEAST_CHANCE = 0.03
/** In a field of many, outsiders have their price too. Only who is knocked out has none. */
const LEAST_TITLE_CHANCE = 0.002

/** How much deeper the books of a sure winner would be: most bet on a title's favourites. */
const FAVOURITE = 8

/** Quotes every market of a contest at the lines around what is expected, and no others. */
export function quoteContest(world: World, contest: Contest) {
  for (const [market_id, pairs] of exchangeIn(world).markets.get(contest.contest_id) ?? []) {
    const definition = definitionById(market_id)
    if (!definition) continue
    for (const subject of subjectsOf(contest, definition)) {
      const lines = linesAround(definition, evenLine(contest, definition, subject))
      const known = pairs.filter(pair => pair.subject.id === subject.id)
      for (const line of lines) {
        if (known.some(pair => pair.line === line)) continue
        const pair = new TwoOutcomes(contest, definition, subject, line)
        listPair(world, pair)
        known.push(pair)
      }
      for (const pair of known) {
        if (lines.includes(pair.line)) quote(world, pair)
        else withdraw(world, pair)
      }
    }
  }
}

/** The game's own lines have neighbours; a team's and an athlete's stand alone. */
function linesAround(definition: MarketDefinition, even: number): number[] {
  if (!takesLine(definition) || definition.level !== 'contest') return [even]
  return [even - 1, even, even + 1].filter(line => definition.type === 'Spread' || line > 0)
}

/** Replaces what the maker offers on a pair. Returns whether its best prices have changed. */
export function quote(world: World, pair: Pair): boolean {
  const before = pair.outcomes.map(bestOffer)
  withdraw(world, pair)
  const chance = chanceOf(world, pair)
  const isOnTitle = pair.definition.event_type === 'tournament'
  const least = isOnTitle ? LEAST_TITLE_CHANCE : LEAST_CHANCE
  if (chance > least && chance < 1 - least) {
    const depth = depthOf(pair) * (isOnTitle ? 1 + FAVOURITE * chance : 1)
    for (const outcome of pair.outcomes) {
      const fair = 100 * (outcome.index === 0 ? chance : 1 - chance)
      // Half a cent or more stays between the two sides: that is what the maker lives on.
      const best = Math.ceil(fair - 0.5) - 1
      for (let level = 0; level < LEVELS; level++) {
        const price = best - level
        // By contracts, not by money: a few dollars at 1 cent would offer thousands at 99.
        const stake = (depth * (level + 1) * price) / 50
        if (price > 0) work(world, houseOrder(MAKER, outcome, price, Math.round(stake)))
      }
    }
  }
  fillWaitingPractice(world, pair)
  return pair.outcomes.some((outcome, index) => bestOffer(outcome) !== before[index])
}

export function isQuoted({ working }: Pair): boolean {
  return working.some(queue => queue.some(({ owner }) => owner === MAKER))
}

function withdraw(world: World, pair: Pair) {
  const offered = pair.working.flat().filter(({ owner }) => owner === MAKER)
  if (offered.length === 0) return
  for (const order of offered) leaveBook(order)
  exchangeIn(world).changes.pairs.add(pair)
}

/** The crowd buys at the best price there is. */
export function takeSome(world: World, outcome: Outcome, cents: number) {
  const price = bestOffer(outcome)
  if (price === undefined) return
  const order = houseOrder(CROWD, outcome, price, cents)
  work(world, order)
  leaveBook(order)
}

/** What is staked on an even price, in cents: most where most is at stake. */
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
    called: 0,
    status: 'working',
    events: [],
  }
}
