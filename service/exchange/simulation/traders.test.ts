/*
 * Plays 500 rounds of changed opinions and random trades on one quoted game while a player's
 * cheaper order waits in the book. It then settles the game and audits the ledger, so pricing,
 * matching and payout are tested together.
 */
import { sportsIn } from '@quorvex/service/sports'
import { seededRandom } from '@quorvex/service/world'
import { publish } from '../core/publish'
import { bestOffer } from '../core/trading/book'
import { exchangeIn } from '../state'
import { openMarket } from '../testing'
import { quoteContest } from './maker'
import { changeOpinion, tradeRandomly } from './traders'

test('scripted traders move prices, never offer a sure profit, and trade with players', () => {
  const { world, contest_id, away, join, finish } = openMarket()
  const contest = sportsIn(world).contests.get(contest_id)
  if (!contest) throw new Error('The game is gone')
  // `openMarket` leaves the game without offers, so this must come before the pair and its best
  // offer are read.
  quoteContest(world, contest)
  const pair = exchangeIn(world).pairs.get(away)
  if (!pair) throw new Error('The market has no quotes')
  const player = join()
  const fair = (bestOffer(pair.outcomes[0]) ?? 0) / 100
  // Four cents below the best offer, the order can't fill until the prices have moved.
  player.buy(away, fair - 0.04, 10)

  // A fixed seed repeats the same 500 rounds on every run.
  const random = seededRandom(1)
  const seen = new Set<number | undefined>()
  for (let step = 0; step < 500; step++) {
    publish(world, () => {
      changeOpinion(world, contest, random)
      tradeRandomly(world, contest, random)
    })
    const offers = pair.outcomes.map(bestOffer)
    seen.add(offers[0])
    // If both outcomes together cost less than a dollar, buying both would be a sure profit.
    expect((offers[0] ?? 100) + (offers[1] ?? 100)).toBeGreaterThan(100)
  }
  expect(seen.size).toBeGreaterThan(5)
  // The full $10 is invested, so the waiting order has filled completely.
  expect(player.held(away)?.invested).toBe(10)
  finish(1, 0)
  expect(world.ledger.audit().balanced).toBe(true)
})
