/*
 * Creates sample squares boards in several stages with the same `buy`, `bid` and `postOffer` that
 * the endpoints call, so the samples have to pass the same checks as real play. `seedPlayed` has
 * to run before `seed`, which pays the periods of the boards it finds. Both let up to eight
 * players take part, and both pick their games by position from the same filtered list.
 */
import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Engagement, SeedOptions } from '../core/engagement'
import { upcomingGames } from '../core/staging'
import { contestsIn } from '../core/state'
import { bid, buy } from './auction'
import { boardOf } from './board'
import { payPlayedPeriods } from './periods'
import { postOffer } from './resale'

const HOUR = 3_600_000

/**
 * Creates a board with live bidding and one with sealed bids. Also pays the finished periods of the
 * boards that `seedPlayed` has created.
 */
export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  for (const played of contestsIn(world).byKey.values()) {
    if (played.kind.type === 'squares') payPlayedPeriods(world, played)
  }
  // The first of the others organises and doesn't buy. Without others, the player is the organiser
  // too.
  const [organiser = player_id, ...friends] = others
  const players = [player_id, ...friends.slice(0, 7)]
  // If there is one football game, both boards use it. If there is none, `event_id` stays
  // undefined.
  const [first, second = first] = upcomingFootball(world)
  const board = (title: string, given: object) =>
    createContest({ organiser, given: { title, square_price: 1, ...given } })

  const live = board('Big game squares', { event_id: first?.contest_id, secondary_market: true })
  buyForAll(world, live, players, 44)
  const outbidder = friends[0]
  const square_v2_id = boardOf(live).squares.find(
    ({ holding }) => holding?.player_id === player_id,
  )?.square_id
  if (outbidder && square_v2_id) {
    // `buyForAll` pays at most $2.50 for a square, so $4 takes this one from the player.
    buy(world, live, outbidder, { wanted: [{ square_v2_id, amount: 4_00 }] })
  }

  const sealed = board('Sealed squares', { event_id: second?.contest_id, auction_type: 'silent' })
  players.forEach((player, playerIndex) => {
    // The two patterns overlap, so some squares get several bids. Square 9 matches player 0 (9 %
    // 9) and player 2 (9 % 7), who bid $1 and $3.
    const wanted = boardOf(sealed)
      .squares.filter((_, index) => index % 9 === playerIndex || index % 7 === playerIndex)
      .map(({ square_id }) => ({ square_v2_id: square_id, amount: (1 + (playerIndex % 3)) * 100 }))
    bid(world, sealed, player, { wanted })
  })
}

/**
 * Creates a board that is settled by the time that the service starts, and one whose game is being played
 * then and whose squares are for sale.
 */
export function seedPlayed(world: World, { player_id, others, createContest }: SeedOptions) {
  const [organiser = player_id, ...friends] = others
  const players = [player_id, ...friends.slice(0, 7)]
  // The first game is skipped. Either of the other two can be missing, and then its board isn't
  // created.
  const [, yesterday, today] = upcomingFootball(world)
  const board = (title: string, game: Contest, given: object) => {
    const scheduled_datetime = world.clock.iso(game.starts_at)
    const event_id = game.contest_id
    return createContest({
      organiser,
      given: { title, event_id, square_price: 1, scheduled_datetime, ...given },
    })
  }

  if (yesterday) {
    const paid = board('Kickoff squares', yesterday, { payout_frequency: 2 })
    buyForAll(world, paid, players, 80)
  }
  if (today) {
    const playing = board('Squares at the half', today, { secondary_market: true })
    buyForAll(world, playing, players, 100)
    // Offers wait for the game because a board whose digits weren't assigned early refuses them
    // while its auction is open. The callback reads the holders when it runs, not now.
    world.clock.schedule(today.starts_at + HOUR, () => offerForAll(world, playing, players))
  }
}

function upcomingFootball(world: World): Contest[] {
  return upcomingGames(world).filter(({ league }) => league.sport.name === 'football')
}

/** Each player buys some squares, scattered over the board. */
function buyForAll(world: World, engagement: Engagement, players: string[], count: number) {
  const { squares } = boardOf(engagement)
  players.forEach((player, playerIndex) => {
    // Multiplying by 53 modulo 101 gives each index a different remainder, which scatters the
    // choice. With a count of 44, square 1 (53) stays free and square 2 (106 % 101 = 5) is bought.
    // The second condition gives a chosen square to one player only, so nobody is outbid here.
    const wanted = squares
      .filter((_, index) => (index * 53) % 101 < count && index % players.length === playerIndex)
      .map(({ square_id }, index) => ({ square_v2_id: square_id, amount: 100 + (index % 4) * 50 }))
    buy(world, engagement, player, { wanted })
  })
}

function offerForAll(world: World, engagement: Engagement, players: string[]) {
  const { squares } = boardOf(engagement)
  for (const [playerIndex, player_id] of players.slice(0, 4).entries()) {
    // Player 0 offers their first square, player 1 their second, and so on. A player with too few
    // squares offers none.
    const own = squares.filter(({ holding }) => holding?.player_id === player_id)[playerIndex]
    const next = squares.find(({ holding }) => holding && holding.player_id !== player_id)
    const cents = (6 + playerIndex) * 100
    if (own)
      postOffer(world, engagement, player_id, { square_id: own.square_id, type: 'ask', cents })
    if (next && playerIndex < 2) {
      // Bids are half of the same player's asking price: $3 and $3.50.
      const offer = { square_id: next.square_id, type: 'bid', cents: cents / 2 } as const
      postOffer(world, engagement, player_id, offer)
    }
  }
}
