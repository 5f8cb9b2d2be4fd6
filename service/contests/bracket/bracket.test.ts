/*
 * Plays bracket contests through the HTTP endpoints, from joining and picking to results, payout
 * and refunds, and checks the answers together with the players' cash. Every test starts with a
 * fresh service, so balances start anew. With the buy-in of 10, a player goes from 100 to 90 on
 * entering.
 */
import { LEAGUES, type League, scheduleContest } from '@quorvex/service/sports'
import { openService, type TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * The helpers get a function instead of the service, because the variable is still unset at this
 * point and gets a new value before each test.
 */
const { newPlayer, newContest } = contestTesting(() => service)

type Game = { round_event_id: string; home_side_id?: string; away_side_id?: string }

test('the player with the better bracket wins the pot', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const { engagement_key, engagement_id, path, read, move } = await newContest('bracket', {
    players: [ann.player_id],
    max_brackets_per_player: 2,
  })
  const { round_events } = (await read()).detail
  // The matches come in round order. Four of them make up the first round, so the fifth belongs to
  // the second round, where the winner of the first match can play.
  const [first, second, , , semi] = round_events as [Game, Game, Game, Game, Game]
  const bracketOf = async ({ token }: TestPlayer) => {
    const { my_entries, my_picks } = (await read(token)).detail
    const [{ entry_id }] = my_entries
    return { entry_id, picks: my_picks[entry_id] }
  }
  const save = async (player: TestPlayer, picks: [Game, string | undefined][]) => {
    const { entry_id } = await bracketOf(player)
    const sent = picks.map(([game, pick_side_id]) => ({
      round_event_id: game.round_event_id,
      pick_side_id,
    }))
    return (await player.send('/brackets/picks', { entry_id, picks: sent })).status
  }

  await ben.send('/brackets/enter', { competition_id: engagement_id })
  expect(ben.cash()).toBe(90)
  // Refused because Ann hasn't picked this side to win its first match, so it isn't in the
  // semi-final of her bracket. Sending both picks together works, since the earlier match is
  // handled first.
  expect(await save(ann, [[semi, first.home_side_id]])).toBe(409)
  expect(
    await save(ann, [
      [first, first.home_side_id],
      [semi, first.home_side_id],
    ]),
  ).toBe(200)
  // This side now loses its first match, so the pick for the semi-final is removed too.
  expect(await save(ann, [[first, first.away_side_id]])).toBe(200)
  expect((await bracketOf(ann)).picks).toHaveLength(1)
  expect(
    await save(ben, [
      [first, first.home_side_id],
      [second, second.home_side_id],
    ]),
  ).toBe(200)

  await move('lock')
  expect(await save(ann, [[first, first.home_side_id]])).toBe(409)
  // No match has a winner yet, so there is nothing to grade and the contest stays unpaid.
  const early = await move('settle')
  expect(early.body.result.settled).toBe(false)
  await move('play_round', { winners: [first.away_side_id] })
  // Eight sides need three rounds: four matches, then two, then the final. The pot can be paid out
  // once the last of them is decided.
  for (const _round of [2, 3]) await move('play_round')
  const { picks } = await bracketOf(ann)
  expect(picks).toMatchObject([{ status: 'closed', result_ind: 'win' }])
  await move('settle')
  const { rows } = (await ann.send(`/engagements/leaderboard/${path}`)).body
  // Ann's correct pick brings 1 point, or 2 if her side is the lower-ranked one. Ben's first pick
  // is wrong, but the winner of his second match isn't fixed here. Either of them can lead, so the
  // test takes the winner from the leaderboard.
  const winner = rows[0].player_id === ann.player_id ? ann : ben
  // Two buy-ins of 10 make a pot of 20, and first place gets all of it. The winner ends with 100 -
  // 10 + 20 = 110.
  expect(rows[0].winnings).toBe(20)
  expect(winner.cash()).toBe(110)
  expect(engagement_key).toBe(`bracket:${engagement_id}`)
})

test('a bracket contest pays out when its tournament on the exchange is settled', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const { world } = service
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis') as League
  // Two competitors make a tree with a single match, so the first round event is also the final.
  const competitors = league.competitors.slice(0, 2)
  const starts_at = world.clock.now() + 3_600_000
  const details = { league, competitors, starts_at }
  const tournament = scheduleContest(world, { ...details, contest_type: 'tournament' })
  const match = scheduleContest(world, { ...details, contest_type: 'match', parent: tournament })
  const { engagement_id, read, move } = await newContest('bracket', {
    bracket_id: tournament.contest_id,
    players: [ann.player_id],
  })
  await ben.send('/brackets/enter', { competition_id: engagement_id })
  const { round_events, my_entries } = (await read(ann.token)).detail
  const [{ round_event_id }] = round_events
  const picks = [{ round_event_id, pick_side_id: competitors[0]?.id }]
  await ann.send('/brackets/picks', { entry_id: my_entries[0].entry_id, picks })

  // The first score is wrong. It is corrected before the match is paid out.
  match.periods = [
    [0, 6],
    [0, 6],
  ]
  await service.call(`/control/games/${match.contest_id}`, { body: { status: 'final' } })
  // Reads the contest anew on each call, because the winner follows the score of the match until
  // it is paid out. The second number of a period belongs to the second competitor, so 0–6 twice
  // makes that side the winner.
  const winner = async () => (await read()).detail.round_events[0].winning_side_id
  expect(await winner()).toBe(competitors[1]?.id)
  // A final score alone isn't enough: the match has a winner here, but the exchange hasn't settled
  // it yet.
  expect((await move('settle')).body.result.settled).toBe(false)
  match.periods = [
    [6, 0],
    [6, 0],
  ]
  expect(await winner()).toBe(competitors[0]?.id)
  for (const { contest_id } of [match, tournament]) {
    await service.call(`/control/games/${contest_id}`, { body: { status: 'final', settle: true } })
  }
  // No `settle` move comes before this check. Settling the match and its tournament on the
  // exchange is what leads to the payout.
  expect((await read()).engagement.status).toBe('settled')
  expect([ann.cash(), ben.cash()]).toEqual([110, 90])
})

test('organisers enter results only for tournaments outside the exchange, and the first closes entries', async () => {
  const [host, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const players = [ann.player_id, ben.player_id]
  // Creates a contest organised by the host, enters the home side as the winner of its first
  // match, and returns the answer's status with the contest's status afterwards.
  const markIn = async (given: object) => {
    const contest = await newContest('bracket', { player_id: host.player_id, players, ...given })
    const [game] = (await contest.read()).detail.round_events
    const { round_event_id, home_side_id: winning_side_id } = game
    const round_event = { round_event_id, winning_side_id }
    const competition_id = contest.engagement_id
    const answer = await host.send('/brackets/apply', { competition_id, round_event })
    return { status: answer.status, contest: (await contest.read()).engagement.status }
  }
  // Without a `bracket_id`, the contest gets a newly made tournament that isn't on the exchange,
  // so the organiser's result is accepted.
  expect(await markIn({})).toEqual({ status: 200, contest: 'locked' })
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis') as League
  const { contest_id: bracket_id } = scheduleContest(service.world, {
    contest_type: 'tournament',
    league,
    competitors: league.competitors.slice(0, 4),
    starts_at: service.world.clock.now() + 3_600_000,
  })
  // The request is refused before any winner is set, so entries stay open.
  expect(await markIn({ bracket_id })).toEqual({ status: 409, contest: 'open' })
})

test('a withdrawn bracket is refunded to the balance that paid for it', async () => {
  const ann = await newPlayer({ promo: 30 })
  const given = { max_brackets_per_player: 2 }
  const { engagement_id, engagement_key, read } = await newContest('bracket', given)
  // The ledger counts in cents.
  const promo = () => service.world.ledger.balance(purseOf(ann.player_id, 'promo')) / 100
  await ann.send('/engagements/join', { engagement_key, options: { promo_balance: true } })
  expect((await ann.send('/brackets/enter', { competition_id: engagement_id })).status).toBe(200)
  // Joining paid for the first bracket with promotional funds, 30 - 10 = 20. The second one was
  // paid in cash, 100 - 10 = 90.
  expect([ann.cash(), promo()]).toEqual([90, 20])
  // Brackets are listed in the order they were started, so the first is the one that promotional
  // funds paid for. Its refund must leave the cash at 90.
  const [{ entry_id }] = (await read(ann.token)).detail.my_entries
  await ann.send('/brackets/withdraw', { entry_id })
  expect([ann.cash(), promo()]).toEqual([90, 30])
})

test('each bracket costs the buy-in, and is refunded when it is withdrawn', async () => {
  const ann = await newPlayer()
  const { engagement_id, read } = await newContest('bracket', { max_brackets_per_player: 2 })
  const enter = () => ann.send('/brackets/enter', { competition_id: engagement_id })
  // The first call joins the contest and the second adds a bracket to the same entry. Both cost
  // 10.
  for (const cash of [90, 80]) {
    expect((await enter()).status).toBe(200)
    expect(ann.cash()).toBe(cash)
  }
  const [{ entry_id }] = (await read(ann.token)).detail.my_entries
  await ann.send('/brackets/withdraw', { entry_id })
  expect(ann.cash()).toBe(90)
  const { my_entries } = (await read(ann.token)).detail
  await ann.send('/brackets/withdraw', { entry_id: my_entries[0].entry_id })
  expect(ann.cash()).toBe(100)
  // Withdrawing the last bracket also ends the player's entry.
  expect((await read(ann.token)).engagement.my_entry.status).toBe('left')
})
