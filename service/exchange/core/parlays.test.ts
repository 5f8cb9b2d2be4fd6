/*
 * Follows parlays from the offer to the payout through the players' cash, records, history and
 * notifications. `openParlay` sets up two games, a backer who offers $20 on both home teams, and a
 * second player who can take the other side. The tests then join the offer, start or finish the
 * games in a chosen order and compare the money in dollars, although amounts are passed in as
 * cents. Both players start with $100.
 */
import { playerById } from '@quorvex/service/players'
import { openOffers, parlayActivity, parlayRecord } from '../records/parlayRecords'
import { exchangeIn } from '../state'
import { openMarket } from '../testing'
import { openGame, updateGame } from './markets/games'
import { cancelParlay, createParlay, joinParlay, problemsWith } from './parlays'
import { publish } from './publish'

/** Opens two games and a parlay on both home teams. At even odds, $1 wins $3. */
function openParlay({ odds = 100 } = {}) {
  const market = openMarket()
  const { world, home, join } = market
  const second = openGame(world, {})
  const legs = [home, second.outcomes[1]?.order_context_hash ?? ''].map(key => ({ key, odds }))
  const [backer, house] = [join(), join()]
  const { parlay_id } = publish(world, () =>
    createParlay(world, backer.player_id, {
      legs,
      offered: 20_00,
      side: 'taker',
      name: '',
      market_type: 'FOR_MONEY',
    }),
  )
  // Scores are given away team first, so (0, 7) wins the leg on the home team, (7, 0) loses it and
  // (0, 0) is a push.
  const finish = (contest_id: string, away_score: number, home_score: number) =>
    updateGame(world, contest_id, { away_score, home_score, settle: true })
  return { ...market, second: second.contest_id, legs, backer, house, parlay_id, finish }
}

test('a parlay that is only partly taken refunds the rest when its first game starts', () => {
  const { world, contest_id, second, backer, house, parlay_id, finish } = openParlay()
  // Two legs at 0.5 win together with a probability of 0.25, which leaves 0.75 for the maker. The
  // $20 offer pays 20 / 0.25 = $80 in total, so makers can stake up to $60.
  expect(openOffers(world, house.player_id)).toMatchObject([
    {
      your_side: 'maker',
      action: 'make',
      your_probability: 0.75,
      their_odds: 300,
      your_max_stake: 60,
      // The title includes the game, because "Over 45.5" alone could be about any game.
      legs: [1, 2].map(() => ({ title: expect.stringMatching(/ · .+ @ /) })),
    },
  ])
  // The owner's own offer isn't listed for them.
  expect(openOffers(world, backer.player_id)).toEqual([])
  publish(world, () =>
    joinParlay(world, house.player_id, parlay_id, { side: 'maker', amount: 30_00 }),
  )
  expect([backer.cash(), house.cash()]).toEqual([80, 70])
  // Taking part in a parlay doesn't give the right to cancel it: only the backer owns this one.
  expect(() => cancelParlay(world, house.player_id, parlay_id)).toThrow('Parlay not found.')

  // The maker's $30 covers half of the possible $60, so only $10 of the backer's $20 is at stake.
  // The start of the first game returns the other $10: 80 + 10 = 90.
  updateGame(world, contest_id, { status: 'live' })
  expect(backer.cash()).toBe(90)
  const running = exchangeIn(world).parlays.get(parlay_id)
  expect(running && parlayRecord(running, backer.player_id)).toMatchObject({
    offer_amt: 10,
    potential_winnings: 40,
  })
  finish(contest_id, 0, 7)
  // One won leg pays nothing yet, because the other is still undecided.
  expect(backer.cash()).toBe(90)
  finish(second, 0, 7)
  // The backer gets 10 / 0.25 = $40, the maker's $30 included: 90 + 40 = 130.
  expect([backer.cash(), house.cash()]).toEqual([130, 70])
  const parlay = exchangeIn(world).parlays.get(parlay_id)
  expect(parlay && parlayActivity(world, parlay, backer.player_id)).toMatchObject({
    parlay: { status: 'closed', open_amt: 0 },
    legs: [{ result_ind: 'win' }, { result_ind: 'win' }],
    totals: { staked: 10, potential_winnings: 40, net_winnings: 30 },
  })
  // In the history, `net_winnings` is the whole payout of $40, stake included, whereas the
  // activity's totals above show the gain of $30.
  expect([backer, house].map(player => player.history())).toMatchObject([
    [{ title: '2-Leg Parlay', invested: 10, net_winnings: 40, result_ind: 'win' }],
    [{ invested: 30, net_winnings: 0, result_ind: 'lose' }],
  ])
  const newsOf = ({ player_id }: { player_id: string }) =>
    playerById(world, player_id).notifications.notifications.map(news => news.title)
  // The newest notification comes first. Those about the offer being taken or returned go to its
  // owner alone, so the other player gets just the result.
  expect([backer, house].map(newsOf)).toEqual([
    ['Won · 2-Leg Parlay', 'Expired · 2-Leg Parlay', 'Taken · 2-Leg Parlay'],
    ['Lost · 2-Leg Parlay'],
  ])
})

test.each([
  ['one lost leg loses a parlay', 7, 0, [80, 120]],
  ['a push on one leg refunds all stakes of a parlay', 0, 0, [100, 100]],
  ['a parlay refunded by a push stays refunded when a later leg loses', 0, 9, [100, 100]],
])('%s', (_promise, awayScore, nextScore, cash) => {
  // The maker takes the whole offer this time, which leaves 80 and 40 in cash. A lost parlay then
  // pays all $80 to the maker, 40 + 80 = 120, and a push returns 20 and 60.
  const { world, contest_id, second, backer, house, parlay_id, finish } = openParlay()
  publish(world, () =>
    joinParlay(world, house.player_id, parlay_id, { side: 'maker', amount: 60_00 }),
  )
  finish(contest_id, awayScore, 0)
  finish(second, nextScore, 7)
  expect([backer.cash(), house.cash()]).toEqual(cash)
  const parlay = exchangeIn(world).parlays.get(parlay_id)
  // The backer had $80 after staking, so the difference is what the parlay paid out: 0 for a loss,
  // or the stake of 20 for a refund.
  expect(parlay && parlayRecord(parlay, backer.player_id)).toMatchObject({
    status: 'closed',
    potential_winnings: backer.cash() - 80,
  })
  // Legs that end after the parlay was decided are settled too.
  const { legs = [] } = (parlay && parlayActivity(world, parlay, backer.player_id)) ?? {}
  expect(legs.map(({ settled }) => settled)).toEqual([true, true])
})

test('a parlay pays exactly the potential winnings that it shows', () => {
  // At -110 a leg costs 110 / 210, so the payout of about $72.89 isn't a whole number of cents and
  // rounding matters.
  const { world, contest_id, second, backer, house, parlay_id, finish } = openParlay({ odds: -110 })
  const parlay = exchangeIn(world).parlays.get(parlay_id)
  const potential = (player_id: string) =>
    parlay && parlayRecord(parlay, player_id).potential_winnings
  const offered = potential(backer.player_id)
  const [most] = openOffers(world, house.player_id).map(({ your_max_stake }) => your_max_stake)
  // The payout consists of both sides' stakes, so the backer's $20 and the most that makers can
  // still stake must add up to it exactly.
  expect(offered).toBe(20 + (most ?? 0))
  publish(world, () =>
    joinParlay(world, house.player_id, parlay_id, { side: 'maker', amount: 2_79 }),
  )
  // A small, uneven stake splits the offer, and rounding may move the backer's total by less than
  // 5 cents.
  expect(potential(backer.player_id)).toBeCloseTo(offered ?? 0, 1)
  // Read before the games end, so that it's the promise and not the outcome that is compared with
  // the payout. It includes the maker's own stake.
  const promised = potential(house.player_id) ?? 0
  finish(contest_id, 7, 0)
  finish(second, 7, 0)
  expect(house.cash()).toBeCloseTo(100 - 2.79 + promised, 5)
})

test('a parlay needs at least two legs, from different events', () => {
  const { world, home, away, legs } = openParlay()
  expect(problemsWith(world, legs)).toEqual([])
  // Both keys belong to the first game, one for each team.
  expect(
    problemsWith(
      world,
      [home, away].map(key => ({ key, odds: 100 })),
    ),
  ).toEqual(['Two legs of the same event can’t be combined.'])
  expect(problemsWith(world, legs.slice(1))).toEqual(['A parlay needs at least two legs.'])
})

test('a player can’t take the other side of their own parlay', () => {
  const { world, backer, parlay_id } = openParlay()
  const stake = { side: 'maker', amount: 30_00 } as const
  // $30 is within the $60 that is open, so it's the owner who is refused here and not the amount.
  // The cash stays at 80 because a refused stake isn't charged.
  expect(() => joinParlay(world, backer.player_id, parlay_id, stake)).toThrow('your own parlay')
  expect(backer.cash()).toBe(80)
})
