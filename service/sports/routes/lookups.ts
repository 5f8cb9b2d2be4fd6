/*
 * Answers requests for leagues, teams and athletes, and finds records by field value or by the
 * words of a title. Leagues come from the constant LEAGUES, while single teams and bulk lookups
 * also draw on competitors that appear only in a contest. Bulk lookups compare finished records,
 * so callers name fields as the records do, whereas searches filter the contests themselves and
 * make records of the matches alone.
 */
import { fields, Id, List, Optional, type Routes, Text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { StaticDecode } from 'typebox'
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
import type { Competitor, Contest, ContestType } from '../state'

/**
 * Limits each search, counted after filtering. Bulk lookups have no such limit.
 */
const MAX_FOUND = 50

const ID_PARAM = fields({ id: Id })
const LOOKUP = fields({ attribute: Text(100), values: List(Id) })
const SEARCH = fields({ value: Optional(Text()), league_id: Optional(Id) })

/**
 * Registers the endpoints for leagues, teams and athletes, and for finding records by the values of a field
 * or by words.
 */
export function lookupRoutes(app: Routes, world: World) {
  app.get(
    '/v1/leagues',
    { schema: { querystring: fields({ status: Optional(Text()) }) } },
    async request => {
      const { status } = request.query
      return {
        leagues: LEAGUES.filter(league => !status || league.status === status).map(leagueRecord),
      }
    },
  )

  app.get('/v1/teams/team/:id', { schema: { params: ID_PARAM } }, async request => {
    const { id } = request.params
    // The type is checked as well, because tennis players are competitors too and would otherwise
    // be found here by their id.
    const team = competitorsOf(world).find(each => each.id === id && each.type === 'team')
    if (!team) throw new Refusal(404, 'There is no such team.')
    return { team: teamRecordWithId(team) }
  })

  app.get('/v1/teams/league/:id', { schema: { params: ID_PARAM } }, async request => ({
    teams: competitorsIn(request.params.id).map(teamRecordWithId),
  }))

  // Lists the athletes on the teams' rosters. A tennis player has an empty roster, so the tennis
  // league gives an empty list.
  app.get('/v1/athletes/league/:id', { schema: { params: ID_PARAM } }, async request => ({
    athletes: competitorsIn(request.params.id).flatMap(({ athletes }) =>
      athletes.map(athleteRecord),
    ),
  }))

  bulkRoutes(app, world)
  searchRoutes(app, world)
}

/**
 * Refuses an unknown league with a 404, so that it can be told apart from a league without
 * competitors.
 */
function competitorsIn(league_id: string) {
  const league = leagueById(league_id)
  if (!league) throw new Refusal(404, 'There is no such league.')
  return league.competitors
}

/**
 * Returns all records of one type. There are many contests, so if `attribute` is their id,
 * only the wanted ones are returned.
 */
type Lookup = (byId: { attribute: string; values: Set<string> }) => Record<string, unknown>[]

function bulkRoutes(app: Routes, world: World) {
  // Makes the lookup for one type of contest. If the attribute is the record's own id field, such
  // as "event_id", unwanted contests are dropped before any record is made. This matters most for
  // events, as each event record goes through all contests to work out the season results. For any
  // other attribute, every contest passes and the filter in the handler decides.
  const contests =
    (
      type: ContestType,
      id: string,
      record: (world: World, contest: Contest) => Record<string, unknown>,
    ): Lookup =>
    ({ attribute, values }) =>
      ofType(world, type)
        .filter(({ contest_id }) => attribute !== id || values.has(contest_id))
        .map(contest => record(world, contest))
  // Each key serves twice, as part of the path and as the property that holds the records in the
  // response.
  const lookups: Record<string, Lookup> = {
    events: contests('team', 'event_id', eventRecord),
    tournaments: contests('tournament', 'tournament_id', tournamentRecord),
    matches: contests('match', 'match_id', matchRecord),
    teams: () => competitorsOf(world).map(teamRecordWithId),
    athletes: () => competitorsOf(world).flatMap(({ athletes }) => athletes.map(athleteRecord)),
  }
  for (const [name, lookup] of Object.entries(lookups)) {
    app.post(`/v1/${name}/bulk/get`, { schema: { body: LOOKUP } }, async request => {
      const { attribute } = request.body
      const values = new Set(request.body.values)
      // Fields are compared as strings, so the value "3" finds teams whose rank is the number 3.
      const isWanted = (record: Record<string, unknown>) => values.has(String(record[attribute]))
      return { [name]: lookup({ attribute, values }).filter(isWanted) }
    })
  }
}

/**
 * The three endpoints differ in what they search: games, tournaments, or contests of every type.
 * The last one uses contestRecord, whose fields suit them all.
 */
function searchRoutes(app: Routes, world: World) {
  app.post('/v1/events/search', { schema: { body: SEARCH } }, async request => ({
    events: search(ofType(world, 'team'), request.body).map(found => eventRecord(world, found)),
  }))

  app.post('/v1/tournaments/search/value', { schema: { body: SEARCH } }, async request => ({
    tournaments: search(ofType(world, 'tournament'), request.body).map(found =>
      tournamentRecord(world, found),
    ),
  }))

  app.post('/v1/contests/search', { schema: { body: SEARCH } }, async request => ({
    contests: search(contestsOf(world), request.body).map(found => contestRecord(world, found)),
  }))
}

/** Returns contests whose titles contain every word of `value`, from all leagues or from one. */
function search(contests: Contest[], wanted: StaticDecode<typeof SEARCH>): Contest[] {
  const { value = '', league_id } = wanted
  // Words match in any order, in either case and inside longer words: "heron alder" finds a title
  // with "Alderbridge Herons".
  const words = value.toLowerCase().split(/\s+/)
  return contests
    .filter(({ league }) => league_id === undefined || league.league_id === league_id)
    .filter(({ title }) => words.every(word => title.toLowerCase().includes(word)))
    .slice(0, MAX_FOUND)
}

/**
 * The id has to be added here because teamRecord leaves it out.
 */
function teamRecordWithId(team: Competitor) {
  return { team_id: team.id, ...teamRecord(team) }
}
