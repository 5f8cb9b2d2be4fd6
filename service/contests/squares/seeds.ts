import { moveGame } from '@quorvex/service/exchange'
import { ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Cast, Engagement } from '../core/engagement'
import { lock } from '../core/stages'
import { hoursAgo } from '../core/staging'
import { bid, buy } from './auction'
import { boardOf } from './board'
import { payPeriod, payPlayedPeriods } from './periods'
import { postOffer } from './resale'

const HOUR = 3_600_000

/** A board with live bidding, a sealed one, one that is being played and traded, one that has paid. */
export function seed(world: World, { player_id, others, stage }: Cast) {
  const [organiser = player_id, ...friends] = others
  const players = [player_id, ...friends.slice(0, 7)]
  const games = ofType(world, 'team')
    .filter(({ league }) => league.sport.name === 'football')
    .filter(
      ({ status, starts_at }) => status === 'scheduled' && starts_at > world.clock.now() + HOUR,
    )
    .sort((a, b) => a.starts_at - b.starts_at)
  const [first, second = first] = games.map(({ contest_id }) => contest_id)
  const board = (title: string, given: object) =>
    stage({ organiser, given: { title, square_price: 1, ...given } })

  const live = board('Big game squares', { event_id: first, secondary_market: true })
  buyAround(world, live, players, 44)
  const outbidder = friends[0]
  const square_v2_id = boardOf(live).squares.find(
    ({ holding }) => holding?.player_id === player_id,
  )?.square_id
  if (outbidder && square_v2_id) {
    buy(world, live, outbidder, { wanted: [{ square_v2_id, amount: 4_00 }] })
  }

  const sealed = board('Sealed squares', { event_id: second, auction_type: 'silent' })
  players.forEach((player, place) => {
    const wanted = boardOf(sealed)
      .squares.filter((_, index) => index % 9 === place || index % 7 === place)
      .map(({ square_id }) => ({ square_v2_id: square_id, amount: (1 + (place % 3)) * 100 }))
    bid(world, sealed, player, { wanted })
  })

  const playing = board('Squares at the half', { secondary_market: true })
  buyAround(world, playing, players, 100)
  lock(world, playing)
  payPeriod(world, playing, { home: 7, away: 3 })
  offerAround(world, playing, players)

  hoursAgo(world, 14, () => {
    const paid = board('Last night’s squares', { payout_frequency: 2 })
    buyAround(world, paid, players, 80)
    lock(world, paid)
    payPeriod(world, paid, { home: 10, away: 14 })
    const final = { status: 'final', home_score: 24, away_score: 17, settle: true } as const
    moveGame(world, boardOf(paid).contest.contest_id, final)
    payPlayedPeriods(world, paid)
  })
}

/** Everybody takes some, the ones in the middle of the board first. */
function buyAround(world: World, engagement: Engagement, players: string[], count: number) {
  const { squares } = boardOf(engagement)
  players.forEach((player, place) => {
    const wanted = squares
      .filter((_, index) => (index * 53) % 101 < count && index % players.length === place)
      .map(({ square_id }, index) => ({ square_v2_id: square_id, amount: 100 + (index % 4) * 50 }))
    buy(world, engagement, player, { wanted })
  })
}

function offerAround(world: World, engagement: Engagement, players: string[]) {
  const { squares } = boardOf(engagement)
  for (const [place, player_id] of players.slice(0, 4).entries()) {
    const own = squares.filter(({ holding }) => holding?.player_id === player_id)[place]
    const next = squares.find(({ holding }) => holding && holding.player_id !== player_id)
    const cents = (6 + place) * 100
    if (own)
      postOffer(world, engagement, player_id, { square_id: own.square_id, type: 'ask', cents })
    if (next && place < 2) {
      const offer = { square_id: next.square_id, type: 'bid', cents: cents / 2 } as const
      postOffer(world, engagement, player_id, offer)
    }
  }
}
