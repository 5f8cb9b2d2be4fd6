/*
 * Checks the events and markets endpoints against a service that is opened anew for each test. The
 * tests change contests directly in `service.world` and read them back through `service.call`, so
 * both work on the same in-memory state. Contests come from `schedule`, with a chosen start, or
 * from `openGame`.
 */
import { openGame, updateGame } from '@quorvex/service/exchange'
import { openService, type TestService } from '@quorvex/service/testing'
import { scheduleContest } from './contests'
import { leagueById } from './leagues'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
// Closing throws if a response had an undeclared field, so a test can still fail here after its
// own checks have passed.
afterEach(() => service.close())

function schedule(starts_at: string) {
  const league = leagueById('13')
  if (!league) throw new Error('There is no such league')
  return scheduleContest(service.world, {
    contest_type: 'team',
    league,
    competitors: league.competitors.slice(0, 2),
    starts_at: Date.parse(starts_at),
  })
}

test('a league’s games are listed by their date in the player’s time zone', async () => {
  // 03:30 UTC on 8 March is 22:30 on 7 March in New York. This game is created first but expected
  // second, because the list goes by start.
  const late = schedule('2030-03-08T03:30:00Z')
  const early = schedule('2030-03-07T18:00:00Z')
  schedule('2030-03-09T18:00:00Z')
  const read = async (date: string, timezone: string) => {
    const url = `/events/v1/events/league/date/13/${date}?timezone=${timezone}`
    const { days, events } = (await service.call(url)).body
    return [days.length, events.map((event: { event_id: string }) => event.event_id)]
  }
  expect(await read('2030-03-07', 'America/New_York')).toEqual([
    2,
    [early.contest_id, late.contest_id],
  ])
  // In UTC the games fall on the 7th, 8th and 9th, hence 3 days instead of 2.
  expect(await read('2030-03-07', 'UTC')).toEqual([3, [early.contest_id]])
  expect(await read('2030-03-10', 'UTC')).toEqual([3, []])
})

test('a game’s record has the score of each period and the total', async () => {
  const { contest_id } = openGame(service.world, {})
  const read = async () => {
    // No contest has the id 'none'. The expected arrays have one element, so an unknown id must be
    // left out.
    const body = { attribute: 'event_id', values: [contest_id, 'none'] }
    return (await service.call('/events/v1/events/bulk/get', { body })).body.events
  }
  updateGame(service.world, contest_id, { status: 'live', away_score: 7, home_score: 3 })
  expect(await read()).toMatchObject([
    {
      status: 'live',
      away_team_score: 7,
      home_team_score: 3,
      event_scoring: [
        { period: 1, away_period_score: 7, home_period_score: 3, status: 'active' },
        { status: 'not_started' },
        { status: 'not_started' },
        { status: 'not_started' },
      ],
    },
  ])
  // The omitted `home_score` stays 3, and settling turns 'final' into 'closed'.
  updateGame(service.world, contest_id, { status: 'final', away_score: 14, settle: true })
  expect(await read()).toMatchObject([
    { status: 'closed', away_team_score: 14, home_team_score: 3 },
  ])
})

test('only an administrator can open the markets of a game', async () => {
  const { call, join } = service
  const { contest_id } = schedule('2030-03-07T18:00:00Z')
  const board = async () => {
    const url = `/markets/v2/markets/available?contest_id=${contest_id}&contest_type=team`
    return (await call(url)).body.contests[0].markets.length
  }
  const open = (role: string) =>
    call('/events/v1/events/event/activate', {
      token: join({ role }).token,
      body: { event_id: contest_id },
    })
  // Elements are evaluated in order, so the board is read after the attempt to open it.
  expect([(await open('player')).status, await board()]).toEqual([403, 0])
  expect([(await open('admin')).status, await board()]).toEqual([200, 10])
})
