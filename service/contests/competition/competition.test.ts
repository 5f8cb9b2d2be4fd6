/*
 * Tests contests in which players pick outcomes of games, either as a pick'em with a buy-in or
 * with stakes from a balance inside the contest. Requests go through the service's endpoints, and
 * control calls stand in for the outside world by changing game statuses, entering scores and
 * placing orders. Each test opens its own service, so cash and games never carry over. Expected
 * amounts start from the 100 in cash that a new player has.
 */
import { LEAGUES, scheduleContest, setStatus } from '@quorvex/service/sports'
import { openService, type TestService } from '@quorvex/service/testing'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const { newPlayer, newContest: open } = contestTesting(() => service)

/**
 * Opens a contest on three new games. `keys` has two outcomes for each game: the
 * away team wins, the home team wins.
 */
async function newContest(given: object) {
  const contest = await open('competition', given)
  const { detail } = await contest.read()
  type Contract = { order_context_hash: string; event_id: string }
  const keys = detail.contracts.map((each: Contract) => each.order_context_hash)
  // A Set keeps the order of first appearance, so game 0 goes with keys 0 and 1, game 1 with keys
  // 2 and 3, and game 2 with keys 4 and 5. The tests rely on this pairing.
  const games = [...new Set<string>(detail.contracts.map((each: Contract) => each.event_id))]
  return { ...contest, keys, games }
}

/**
 * Games finish one after another, in the order given. Since the away team wins each time, picks on
 * even keys win and picks on odd keys lose.
 */
async function finish(games: string[]) {
  for (const game of games) {
    // The away team wins. Its outcome comes before the home team's in `keys`.
    const body = { status: 'final', away_score: 21, home_score: 14, settle: true }
    await service.call(`/control/games/${game}`, { body })
  }
}

test('a pick’em is joined, played by its rules and paid to the cent', async () => {
  const [organiser, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { engagement_key, path, keys, games } = await newContest({
    player_id: organiser.player_id,
    buy_in: 40,
    required_picks: 2,
    max_players: 2,
  })
  const pick = async (player: TestPlayer, key: string) =>
    (
      await player.send('/engagements/competition/pick', {
        engagement_key,
        order_context_hash: key,
      })
    ).status

  // Ann hasn't joined yet, so she can't pick.
  expect(await pick(ann, keys[0])).toBe(409)
  for (const player of [ann, ben]) {
    expect((await player.send('/engagements/join', { engagement_key, options: {} })).status).toBe(
      200,
    )
  }
  const full = await organiser.send('/engagements/join', { engagement_key })
  expect(full).toMatchObject({ status: 409, body: { message: 'This contest is full.' } })
  expect(ann.cash()).toBe(60)

  expect(await pick(ann, keys[0])).toBe(200)
  // This is the other outcome of a game she has already picked.
  expect(await pick(ann, keys[1])).toBe(409)
  expect(await pick(ann, keys[2])).toBe(200)
  // A third game is refused because both required picks are used.
  expect(await pick(ann, keys[4])).toBe(409)
  const { picks } = (await ann.send(`/engagements/competition/picks/${path}`)).body
  expect(picks).toHaveLength(2)
  const remove = { competition_pick_id: picks[1].competition_pick_id }
  // For Ben, Ann's pick doesn't exist: he gets a 404 and not a 409. Once she removes it herself,
  // the free place can go to another game.
  expect((await ben.send('/engagements/competition/pick/remove', remove)).status).toBe(404)
  expect((await ann.send('/engagements/competition/pick/remove', remove)).status).toBe(200)
  expect(await pick(ann, keys[4])).toBe(200)

  await service.call(`/control/games/${games[0]}`, { body: { status: 'live' } })
  // Game 0 is live and closed to new picks, while game 1 can still be picked.
  expect(await pick(ben, keys[0])).toBe(409)
  expect(await pick(ben, keys[3])).toBe(200)
  const field = await ben.send(`/engagements/competition/picks/${path}/field/${ann.player_id}`)
  // Ann's pick on the live game is visible to Ben. Her other pick stays hidden until its game
  // starts.
  expect(field.body.picks.map((each: { hidden: boolean }) => each.hidden)).toEqual([false, true])

  // Ann plays in the contest but doesn't organise it, so she can't grade it. The organiser can ask
  // early, which pays nothing while games are still open.
  expect((await ann.send('/engagements/grade', { engagement_key })).status).toBe(409)
  const early = await organiser.send('/engagements/grade', { engagement_key })
  expect(early.body).toEqual({ pot: 80, paid: 0, settled: false })
  await finish(games)
  const graded = await organiser.send('/engagements/grade', { engagement_key })
  // Two buy-ins of 40 make the pot of 80, and 95% of it is paid out.
  expect(graded.body).toEqual({ pot: 80, paid: 76, settled: true })
  // Ann had 60 left and wins all 76. Ben picked a losing home team and keeps his 60.
  expect([ann.cash(), ben.cash()]).toEqual([136, 60])
  // Grading again reports the same payment and doesn't pay twice.
  expect((await organiser.send('/engagements/grade', { engagement_key })).body.paid).toBe(76)
  const { rows } = (await ann.send(`/engagements/leaderboard/${path}`)).body
  expect(rows.map((row: { winnings: number }) => row.winnings)).toEqual([76, 0])
  // Ben never made his second pick, and it's too late for it now.
  expect(rows[1].entry_detail).toMatchObject({ losses: 1, picks_remaining: 0 })
})

test('a pick on a postponed game can be replaced, and doesn’t keep the player from leaving', async () => {
  const ann = await newPlayer()
  const { engagement_key, path, keys, games } = await newContest({
    players: [ann.player_id, (await newPlayer()).player_id],
    buy_in: 20,
    required_picks: 1,
  })
  const pick = async (order_context_hash?: string) => {
    const wanted = { engagement_key, order_context_hash }
    return (await ann.send('/engagements/competition/pick', wanted)).status
  }
  expect(await pick(keys[0])).toBe(200)
  await service.call(`/control/games/${games[0]}`, { body: { status: 'postponed' } })
  // The postponed pick still fills the only place until Ann removes it.
  expect(await pick(keys[2])).toBe(409)
  const { picks } = (await ann.send(`/engagements/competition/picks/${path}`)).body
  const [{ competition_pick_id }] = picks
  await ann.send('/engagements/competition/pick/remove', { competition_pick_id })
  expect(await pick(keys[2])).toBe(200)

  await service.call(`/control/games/${games[1]}`, { body: { status: 'postponed' } })
  // Her only pick is now on a postponed game, so nothing holds her in the contest and the buy-in
  // of 20 comes back in full.
  expect((await ann.send('/engagements/leave', { engagement_key })).status).toBe(200)
  expect(ann.cash()).toBe(100)
})

test('the winner of a tournament that has started can be picked until entries close', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis')
  if (!league) throw new Error('No league plays tennis')
  const { world } = service
  // The start lies one hour in the past, and the status is set to live below, so the tournament is
  // under way before the contest opens.
  const title = scheduleContest(world, {
    contest_type: 'tournament',
    league,
    competitors: league.competitors.slice(0, 4),
    title: 'Harbor Open',
    starts_at: world.clock.now() - 3_600_000,
  })
  const { token } = await newPlayer({ role: 'admin' })
  const body = { event_id: title.contest_id }
  await service.call('/events/v1/events/event/activate', { token, body })
  setStatus(world, title, 'live')
  // The contest is built on the tournament instead of three games, so the keys are its possible
  // winners and don't come in pairs.
  const { engagement_key, keys, move } = await newContest({
    players: [ann.player_id, ben.player_id],
    contest_ids: [title.contest_id],
    required_picks: 1,
  })
  const pick = async (player: TestPlayer) => {
    const wanted = { engagement_key, order_context_hash: keys[0] }
    return (await player.send('/engagements/competition/pick', wanted)).status
  }
  // Unlike a live game, a live tournament still takes picks. What ends them is the lock, which Ben
  // runs into although he joined in time.
  expect(await pick(ann)).toBe(200)
  await move('lock')
  expect(await pick(ben)).toBe(409)
})

test('a pick’em pays out by itself when its last game is settled', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const { engagement_key, keys, games } = await newContest({
    players: [ann.player_id, ben.player_id],
    buy_in: 20,
    required_picks: 1,
  })
  const pick = { engagement_key, order_context_hash: keys[0] }
  expect((await ann.send('/engagements/competition/pick', pick)).status).toBe(200)
  // Nobody asks for grading here: settling the last game has to trigger it.
  await finish(games)
  // Both had 80 after the buy-in. Ann picked an away team and gets the 40 from the two buy-ins,
  // while Ben made no pick.
  expect([ann.cash(), ben.cash()]).toEqual([120, 80])
})

test('wagers are staked from the contest’s balance at live prices, and can’t be removed', async () => {
  const [ann, maker] = [await newPlayer(), await newPlayer()]
  const { engagement_key, path, keys, games } = await newContest({
    players: [ann.player_id],
    scoring_mode: 'net',
    starting_balance: 30,
  })
  const wager = (order_context_hash: string, stake: number) =>
    ann.send('/engagements/competition/pick', { engagement_key, order_context_hash, stake })
  expect((await wager(keys[0], 10)).body.message).toBe('Nobody offers a price on that right now.')
  // An order for the home team at 0.6 lets someone else take the away team at 0.4. Before these
  // orders exist there is no price to stake at.
  for (const key of [keys[1], keys[3]]) {
    const { player_id } = maker
    const order = { player_id, order_context_hash: key, price: 0.6, amount: 20 }
    await service.call('/control/orders', { body: order })
  }
  expect((await wager(keys[0], 10)).status).toBe(200)
  const legs = [keys[0], keys[2]].map(order_context_hash => ({ order_context_hash }))
  const parlay = (stake: number) =>
    ann.send('/engagements/competition/parlay', { engagement_key, legs, stake })
  // The first wager leaves 20 of the 30, so one cent more is refused and exactly 20 is accepted.
  expect((await parlay(20.01)).status).toBe(409)
  expect((await parlay(20)).status).toBe(200)
  const own = (await ann.send(`/engagements/competition/picks/${path}`)).body
  // At 0.4, a stake of 10 returns 25. Two such legs multiply to 0.16, which returns 6.25 times the
  // stake: 125 for 20, or odds of +525.
  expect(own).toMatchObject({
    picks: [{ stake: 10, potential_winnings: 25 }],
    parlays: [{ stake: 20, combined_odds: 525, potential_winnings: 125 }],
  })
  const [{ competition_pick_id }] = own.picks
  expect(
    (await ann.send('/engagements/competition/pick/remove', { competition_pick_id })).status,
  ).toBe(409)
  await finish(games.slice(0, 1))
  const { my_row } = (await ann.send(`/engagements/leaderboard/${path}`)).body
  // The settled wager made a profit of 15. The parlay still waits for game 1, so its stake is
  // open, and its potential is the return of 125 less the 20 staked.
  expect(my_row).toMatchObject({ score: 15, entry_detail: { open_stake: 20, open_potential: 105 } })
})

test('a parlay’s potential winnings leave out legs whose games are postponed', async () => {
  const [ann, maker] = [await newPlayer(), await newPlayer()]
  const { engagement_key, path, keys, games } = await newContest({
    players: [ann.player_id],
    scoring_mode: 'net',
    starting_balance: 20,
  })
  for (const order_context_hash of [keys[1], keys[3], keys[5]]) {
    const order = { player_id: maker.player_id, order_context_hash, price: 0.6, amount: 20 }
    await service.call('/control/orders', { body: order })
  }
  const legs = [keys[0], keys[2], keys[4]].map(order_context_hash => ({ order_context_hash }))
  await ann.send('/engagements/competition/parlay', { engagement_key, legs, stake: 20 })
  const look = async () => {
    const { parlays } = (await ann.send(`/engagements/competition/picks/${path}`)).body
    const { my_row } = (await ann.send(`/engagements/leaderboard/${path}`)).body
    return { parlay: parlays[0], standing: my_row.entry_detail }
  }
  // Three legs at 0.4 return 15.625 times the stake, which is odds of +1462.5. Rounded to +1463
  // they give 15.63 times 20, so 312.6 and not 312.5. The standing leaves out the stake.
  expect(await look()).toMatchObject({
    parlay: { potential_winnings: 312.6 },
    standing: { open_potential: 292.6 },
  })

  await service.call(`/control/games/${games[2]}`, { body: { status: 'postponed' } })
  const { parlay, standing } = await look()
  // Without the postponed leg, two legs at 0.4 remain and the parlay is worth 6.25 times 20. It
  // has no result yet, because both remaining games are still to be played.
  expect(parlay).toMatchObject({ potential_winnings: 125, settled_odds: 525 })
  expect(parlay.result_ind).toBeUndefined()
  expect(standing).toMatchObject({ open_stake: 20, open_potential: 105 })

  await finish(games.slice(0, 2))
  expect((await look()).parlay).toMatchObject({ result_ind: 'win', winnings: 125 })
})

test('a parlay with a postponed leg pays as much as the same parlay without that leg', async () => {
  const [ann, ben, maker] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { engagement_key, path, keys, games } = await newContest({
    players: [ann.player_id, ben.player_id],
    scoring_mode: 'net',
    starting_balance: 50,
  })
  for (const [order_context_hash, price] of [
    [keys[1], 0.37],
    [keys[3], 0.31],
    [keys[5], 0.4],
  ]) {
    const order = { player_id: maker.player_id, order_context_hash, price, amount: 20 }
    await service.call('/control/orders', { body: order })
  }
  const stakeOn = (player: TestPlayer, ...hashes: (string | undefined)[]) => {
    const legs = hashes.map(order_context_hash => ({ order_context_hash }))
    return player.send('/engagements/competition/parlay', { engagement_key, legs, stake: 50 })
  }
  // Ann's third leg is the only difference between the two parlays. Both stake the whole balance
  // of 50.
  await stakeOn(ann, keys[0], keys[2], keys[4])
  await stakeOn(ben, keys[0], keys[2])
  await service.call(`/control/games/${games[2]}`, { body: { status: 'postponed' } })
  await finish(games.slice(0, 2))
  const parlayOf = async (player: TestPlayer) => {
    const { parlays } = (await player.send(`/engagements/competition/picks/${path}`)).body
    const [{ settled_odds, winnings }] = parlays
    return { settled_odds, winnings }
  }
  // Rounding is what could set them apart. The two legs cost 0.63 and 0.69, which gives odds of
  // +130 and a return of 115. Taking the 0.6 leg out of Ann's rounded 3.83 would give 2.298 times
  // 50, or 114.9.
  expect(await parlayOf(ann)).toEqual(await parlayOf(ben))
  const { rows } = (await ann.send(`/engagements/leaderboard/${path}`)).body
  // Equal results share first place.
  expect(rows.map((row: { place: number }) => row.place)).toEqual([1, 1])
})

test('an anonymous player is hidden from other players, but not from the organiser', async () => {
  const [organiser, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { engagement_key, path } = await newContest({
    player_id: organiser.player_id,
    players: [ann.player_id, ben.player_id],
  })
  const rule = { engagement_type: 'competition', anonymous: true, engagement_key }
  const url = '/competitions/v2/engagements/privacy'
  await service.call(url, { method: 'PUT', token: ann.token, body: rule })
  // Reads the same leaderboard as different players, since the ids in it depend on who asks.
  const idsSeenBy = async (player: TestPlayer) =>
    (await player.send(`/engagements/leaderboard/${path}`)).body.rows.map(
      (row: { player_id: string }) => row.player_id,
    )
  // Ann's row comes first, so this is the id that Ben gets in place of hers.
  const [hidden] = await idsSeenBy(ben)
  expect(hidden).toMatch(/^anon:/)
  expect(await idsSeenBy(ann)).toContain(ann.player_id)
  expect(await idsSeenBy(organiser)).toContain(ann.player_id)
  // The substitute id works in requests too, so Ben can open her picks without learning who she
  // is. It contains a colon and is therefore encoded for the path.
  const theirs = await ben.send(
    `/engagements/competition/picks/${path}/field/${encodeURIComponent(hidden)}`,
  )
  expect(theirs.status).toBe(200)

  await service.call(url, { method: 'DELETE', token: ann.token, body: rule })
  // Removing the rule brings back her real id for Ben.
  expect(await idsSeenBy(ben)).toContain(ann.player_id)
})
