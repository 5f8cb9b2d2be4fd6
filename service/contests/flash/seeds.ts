/*
 * Fills a world with example flash markets in different stages. `market` creates each one and
 * `stakeForAll` adds stakes through the normal `stakeOn`, so the usual limits apply to them. The
 * market is then either ended at once in the past, or scheduled to be resolved after it closes.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement, SeedOptions } from '../core/engagement'
import { runInPast } from '../core/staging'
import { callOff, marketOf, resolve, stakeOn } from './market'

const MINUTE = 60_000

/** Creates a market that takes stakes, one whose pool is still too small, and two that are over. */
export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  // The first of the others organises the markets and places no stakes. If there are no others,
  // `player_id` organises them.
  const [organiser = player_id, ...friends] = others
  const market = (title: string, outcomes: string[], given: object = {}) => {
    const closes_at = world.clock.iso(world.clock.now() + 45 * MINUTE)
    return createContest({ organiser, given: { title, outcomes, closes_at, ...given } })
  }

  const drive = market('How does the opening drive end?', [
    'Touchdown',
    'Field goal',
    'Punt',
    'Turnover',
  ])
  stakeForAll(world, drive, friends.slice(0, 9))
  resolveAfterClosing(world, drive)

  const crowd = market('Will the stadium sell out?', ['Yes', 'No'], {
    min_stake: 2,
    max_stake: 50,
    minimum_pool: 100,
  })
  // Up to three friends stake 5, 10 and 15. That makes 30 at most, below the minimum of 100, so
  // the pool is refunded at closing unless others add enough to it.
  stakeForAll(world, crowd, friends.slice(3, 6))
  resolveAfterClosing(world, crowd)

  runInPast(world, 3, () => {
    const toss = market('Heads or tails?', ['Heads', 'Tails'])
    stakeForAll(world, toss, [player_id, ...friends.slice(0, 6)])
    resolve(world, toss, marketOf(toss).outcomes[0]?.outcome_id ?? '')
  })
  runInPast(world, 3.5, () => {
    const anthem = market('How long is the anthem?', ['Under two minutes', 'Over two minutes'])
    stakeForAll(world, anthem, [player_id, ...friends.slice(4, 8)])
    callOff(world, anthem, 'the anthem was not sung')
  })
}

function stakeForAll(world: World, engagement: Engagement, players: string[]) {
  const { outcomes } = marketOf(engagement)
  players.forEach((player_id, index) => {
    // With two outcomes, the players alternate. With four, the squares 0, 1, 4 and 9 leave 0, 1, 0
    // and 1, so only the first two outcomes are backed.
    const outcome = outcomes[(index * index) % outcomes.length]
    const cents = (5 + 5 * (index % 4)) * 100
    if (outcome) stakeOn(world, engagement, player_id, { outcome_id: outcome.outcome_id, cents })
  })
}

/** Settles the market 15 minutes after it closes, as its organiser would. The winner is random. */
function resolveAfterClosing(world: World, engagement: Engagement) {
  const { closes_at = world.clock.now() } = engagement
  world.clock.schedule(closes_at + 15 * MINUTE, () => {
    const { outcomes } = marketOf(engagement)
    const winner = outcomes[Math.floor(Math.random() * outcomes.length)]
    // The market may have been refunded or resolved by then, in which case `resolve` would throw.
    if (winner && engagement.status === 'locked') resolve(world, engagement, winner.outcome_id)
  })
}
