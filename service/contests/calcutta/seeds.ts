/*
 * Builds its auctions through the same functions that serve real requests, so each step has to
 * satisfy their checks. An auction is started before anyone bids and closed before its rounds are
 * played and graded.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement, SeedOptions } from '../core/engagement'
import { grade } from '../core/stages'
import { runInPast } from '../core/staging'
import { playRound } from '../tournament/winners'
import { auctionOf, bid, close, start } from './auction'

/**
 * Creates auctions in all states: waiting to start, running, closed with the
 * tournament in progress, and settled.
 */
export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  const [organiser = player_id, ...friends] = others
  const players = friends.slice(10, 15)
  // The player organises this one and can start it, but isn't among its bidders.
  createContest({ organiser: player_id, players, given: { title: 'Friday night auction' } })

  const auction = (title: string, bidders: string[]) => {
    const engagement = createContest({
      organiser,
      players: bidders,
      given: { title, entry_fee: 5 },
    })
    // Bids are refused unless the auction is running.
    start(engagement, auctionOf(engagement))
    bidOnAll(world, engagement, bidders)
    return engagement
  }
  auction('Own a champion', [player_id, ...players])

  for (const [title, rounds, hours] of [
    ['Winter Eight auction', 1, 5],
    ['Autumn Eight auction', 3, 26],
  ] as const) {
    runInPast(world, hours, () => {
      const engagement = auction(title, [player_id, ...players])
      close(world, engagement)
      const { tree, winners } = auctionOf(engagement)
      // After one round of three the tournament is undecided, so the auction's grading yields no
      // shares yet.
      for (let round = 0; round < rounds; round++) playRound(tree, winners)
      grade(world, engagement)
    })
  }
}

/** Places two bids on each side, the highest ones on the favourites. */
function bidOnAll(world: World, engagement: Engagement, players: string[]) {
  auctionOf(engagement).items.forEach(({ item_id, seed }, index) => {
    for (const round of [0, 1]) {
      const player = players[(index + round) % players.length]
      // Seed 1 gets bids of 22 and then 24, from neighbouring players. The raise of 2 covers the
      // default increment of 1. Seed 11 still opens at 2, but seed 12 would open at 0 and be
      // refused.
      if (player) bid(world, player, { item_id, cents: (24 - 2 * seed + 2 * round) * 100 })
    }
  })
}
