import { asInput, type Input, id, ids, optionalNumber, optionalText } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { contestById, isOpen, matchesOf, ofType } from '../contests'
import { leagueById } from '../leagues'
import { eventRecord, matchRecord, tournamentRecord } from '../records'
import { leagueDay, scheduleOf } from '../schedule'
import type { Contest, ContestType } from '../state'

const PAGE = 50

/** Games, matches and tournaments: their schedules, scores and statistics. */
export function contestRoutes(app: FastifyInstance, world: World) {
  const events = (contests: Contest[]) => contests.map(contest => eventRecord(world, contest))

  app.get('/v1/events/league/date/:league_id/:date', async request => {
    const params = asInput(request.params)
    const league = leagueById(id(params, 'league_id'))
    if (!league) throw new Refusal(404, 'There is no such league.')
    const timezone = optionalText(asInput(request.query), 'timezone', 100)
    const { days, games } = leagueDay(world, league, id(params, 'date'), timezone)
    return { days, events: events(games) }
  })

  app.get('/v1/events/active', async request => {
    const active = activeOf(world, 'team', asInput(request.query))
    return active.expanded
      ? { events: events(active.contests) }
      : { event_ids: active.contests.map(({ contest_id }) => contest_id) }
  })

  for (const when of ['upcoming', 'past'] as const) {
    app.get(`/v1/teams/schedule/${when}/:team_ids`, async request => {
      const games = scheduleOf(world, ids(asInput(request.params), 'team_ids'), when)
      return { events: events(pageOf(games, asInput(request.query))) }
    })
  }

  app.get('/v1/stats/contest/:type/:id', async request => {
    const contest = contestById(world, id(asInput(request.params), 'id'))
    return { stats: statsOf(contest, asInput(request.query)) }
  })

  tournamentRoutes(app, world)
}

function tournamentRoutes(app: FastifyInstance, world: World) {
  const tournaments = (contests: Contest[]) =>
    contests.map(contest => tournamentRecord(world, contest))
  const matches = (contests: Contest[]) => contests.map(contest => matchRecord(world, contest))
  const contestFrom = (params: unknown, type: ContestType) => {
    const contest = contestById(world, id(asInput(params), 'id'))
    if (contest.contest_type !== type) throw new Refusal(404, `There is no such ${type}.`)
    return contest
  }

  app.get('/v1/tournaments/active', async request => {
    const active = activeOf(world, 'tournament', asInput(request.query))
    return active.expanded
      ? { tournaments: tournaments(active.contests) }
      : { tournament_ids: active.contests.map(({ contest_id }) => contest_id) }
  })

  app.get('/v1/tournaments/tournament/:id', async request => ({
    tournament: tournamentRecord(world, contestFrom(request.params, 'tournament')),
  }))

  app.get('/v1/tournaments/league/:id', async request => {
    const league_id = id(asInput(request.params), 'id')
    const query = asInput(request.query)
    const found = ofType(world, 'tournament')
      .filter(({ league }) => league.league_id === league_id)
      .filter(({ status }) => !query.status || status === query.status)
    return { tournaments: tournaments(pageOf(found, query)) }
  })

  app.get('/v1/matches/active', async () => ({
    matches: matches(ofType(world, 'match').filter(isOpen)),
  }))

  app.get('/v1/matches/tournament/:id', async request => ({
    matches: matches(matchesOf(world, contestFrom(request.params, 'tournament'))),
  }))

  app.get('/v1/matches/match/:id', async request => ({
    match: matchRecord(world, contestFrom(request.params, 'match')),
  }))

  for (const detail of ['details', 'scorecard', 'statistics']) {
    app.get(`/v1/tournaments/golf/${detail}/:id`, async () => {
      throw new Refusal(404, 'There is no such golf tournament.')
    })
  }
}

function activeOf(world: World, type: ContestType, query: Input) {
  const { league_id } = query
  const contests = ofType(world, type)
    .filter(isOpen)
    .filter(({ league }) => league_id === undefined || league.league_id === league_id)
  return { contests, expanded: query.expanded === 'true' }
}

function pageOf(contests: Contest[], query: Input): Contest[] {
  const offset = Math.max(0, optionalNumber(query, 'offset') ?? 0)
  return contests.slice(offset, offset + PAGE)
}

/** Counts beside the score, of everybody or of one participant, of every kind or of one. */
function statsOf({ stats }: Contest, { participant_id, stat }: Input) {
  return [...stats]
    .map(([key, value]) => {
      const [name = '', owner] = key.split(':').reverse()
      return { participant_id: owner, stat: name, value }
    })
    .filter(each => participant_id === undefined || each.participant_id === participant_id)
    .filter(each => stat === undefined || each.stat === stat)
}
