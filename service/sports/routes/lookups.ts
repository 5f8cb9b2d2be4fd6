import { asInput, id, list, optionalText, text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { competitorsOf, contestsOf, ofType } from '../contests'
import { LEAGUES, leagueById } from '../leagues'
import {
  athleteRecord,
  contestRecord,
  eventRecord,
  leagueRecord,
  matchRecord,
  teamRecord,
  tournamentRecord,
} from '../records'
import type { Contest, ContestType } from '../state'

const MOST_VALUES = 1_000
const MOST_FOUND = 50

/** Reference data, and records by the values of one of their fields. */
export function lookupRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/leagues', async request => {
    const status = optionalText(asInput(request.query), 'status')
    return {
      leagues: LEAGUES.filter(league => !status || league.status === status).map(leagueRecord),
    }
  })

  app.get('/v1/teams/team/:id', async request => {
    const team_id = id(asInput(request.params), 'id')
    const team = competitorsOf(world).find(each => each.id === team_id && each.type === 'team')
    if (!team) throw new Refusal(404, 'There is no such team.')
    return { team: teamRecord(team) }
  })

  app.get('/v1/teams/league/:id', async request => ({
    teams: competitorsFrom(request.params).map(teamRecord),
  }))

  app.get('/v1/athletes/league/:id', async request => ({
    athletes: competitorsFrom(request.params).flatMap(({ athletes }) =>
      athletes.map(athleteRecord),
    ),
  }))

  bulkRoutes(app, world)
  searchRoutes(app, world)
}

function competitorsFrom(params: unknown) {
  const league = leagueById(id(asInput(params), 'id'))
  if (!league) throw new Refusal(404, 'There is no such league.')
  return league.competitors
}

/** Everything of one kind as it is answered. The ids narrow it down where many records are kept. */
type Lookup = (byId: { attribute: string; values: Set<string> }) => object[]

function bulkRoutes(app: FastifyInstance, world: World) {
  const contests =
    (type: ContestType, id: string, record: (world: World, contest: Contest) => object): Lookup =>
    ({ attribute, values }) =>
      ofType(world, type)
        .filter(({ contest_id }) => attribute !== id || values.has(contest_id))
        .map(contest => record(world, contest))
  const lookups: Record<string, Lookup> = {
    events: contests('team', 'event_id', eventRecord),
    tournaments: contests('tournament', 'tournament_id', tournamentRecord),
    matches: contests('match', 'match_id', matchRecord),
    teams: () => competitorsOf(world).map(teamRecord),
    athletes: () => competitorsOf(world).flatMap(({ athletes }) => athletes.map(athleteRecord)),
  }
  for (const [name, lookup] of Object.entries(lookups)) {
    app.post(`/v1/${name}/bulk/get`, async request => {
      const body = asInput(request.body)
      const attribute = text(body, 'attribute', 100)
      const values = new Set(list(body, 'values', MOST_VALUES).map(String))
      const found = lookup({ attribute, values })
      return { [name]: found.filter(record => values.has(String(asInput(record)[attribute]))) }
    })
  }
}

function searchRoutes(app: FastifyInstance, world: World) {
  app.post('/v1/events/search', async request => ({
    events: search(ofType(world, 'team'), request.body).map(found => eventRecord(world, found)),
  }))

  app.post('/v1/tournaments/search/value', async request => ({
    tournaments: search(ofType(world, 'tournament'), request.body).map(found =>
      tournamentRecord(world, found),
    ),
  }))

  app.post('/v1/contests/search', async request => ({
    contests: search(contestsOf(world), request.body).map(found => contestRecord(world, found)),
  }))
}

/** Contests whose titles hold every word of `value`, of one league when `league_id` names it. */
function search(contests: Contest[], body: unknown): Contest[] {
  const { value = '', league_id } = asInput(body)
  const words = String(value).toLowerCase().split(/\s+/)
  return contests
    .filter(({ league }) => league_id === undefined || league.league_id === String(league_id))
    .filter(({ title }) => words.every(word => title.toLowerCase().includes(word)))
    .slice(0, MOST_FOUND)
}
