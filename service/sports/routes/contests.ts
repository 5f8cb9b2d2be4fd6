/*
 * Answers requests about games, tournaments and matches by picking contests from the world,
 * narrowing them down and turning them into records. Contests of all types share one store and one
 * range of ids, so each handler has to select the type it serves, through ofType, activeOf or
 * findOne. Long lists are filtered and sorted first and cut to a page last. Unknown leagues and
 * contests are mostly refused with a 404, though a list filter that matches nothing just gives an
 * empty list.
 */
import {
  Flag,
  fields,
  Id,
  JoinedIds,
  Offset,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { StaticDecode } from 'typebox'
import { contestById, isOpen, matchesOf, ofType } from '../contests'
import { leagueById } from '../leagues'
import { eventRecord, matchRecord, tournamentRecord } from '../records'
import { gamesOfTeams, gamesOnDate } from '../schedule'
import type { Contest, ContestType } from '../state'

/**
 * The most contests that one page of a schedule or tournament list holds.
 */
const PAGE = 50

const ID_PARAM = fields({ id: Id })
const ONE_OF_TYPE = fields({ type: Id, id: Id })
const DAY = fields({ league_id: Id, date: Id })
const LISTING = fields({ offset: Optional(Offset) })
const ACTIVE = fields({ league_id: Optional(Id), expanded: Optional(Flag) })
const STATS = fields({ participant_id: Optional(Id), stat: Optional(Text()) })

/** Registers the endpoints for the schedules, scores and statistics of games, matches and tournaments. */
export function contestRoutes(app: Routes, world: World) {
  const events = (contests: Contest[]) => contests.map(contest => eventRecord(world, contest))

  app.get(
    '/v1/events/league/date/:league_id/:date',
    { schema: { params: DAY, querystring: fields({ timezone: Optional(Text(100)) }) } },
    async request => {
      const { league_id, date } = request.params
      const league = leagueById(league_id)
      if (!league) throw new Refusal(404, 'There is no such league.')
      // The days cover all of the league's games, while the games are those of the one date. Both
      // use the requested time zone, and an unknown zone is refused with a 400.
      const { days, games } = gamesOnDate(world, league, date, request.query.timezone)
      return { days, events: events(games) }
    },
  )

  app.get('/v1/events/active', { schema: { querystring: ACTIVE } }, async request => {
    const active = activeOf(world, 'team', request.query.league_id)
    // Without the expanded flag only ids are sent, which saves building a full record for each
    // game.
    return request.query.expanded
      ? { events: events(active) }
      : { event_ids: active.map(({ contest_id }) => contest_id) }
  })

  // Registers one path for each direction. The "as const" keeps the two words as literal types,
  // which gamesOfTeams requires for its last argument.
  for (const when of ['upcoming', 'past'] as const) {
    app.get(
      `/v1/teams/schedule/${when}/:team_ids`,
      { schema: { params: fields({ team_ids: JoinedIds }), querystring: LISTING } },
      async request => {
        // The games arrive already sorted with the nearest to the present first, so page one holds
        // the next games or the latest ones.
        const games = gamesOfTeams(world, request.params.team_ids, when)
        return { events: events(pageOf(games, request.query.offset)) }
      },
    )
  }

  app.get(
    '/v1/stats/contest/:type/:id',
    { schema: { params: ONE_OF_TYPE, querystring: STATS } },
    async request => {
      // The id alone finds the contest; the type in the path plays no part in it.
      const contest = contestById(world, request.params.id)
      return { stats: statsOf(contest, request.query) }
    },
  )

  tournamentRoutes(app, world)
}

function tournamentRoutes(app: Routes, world: World) {
  const tournaments = (contests: Contest[]) =>
    contests.map(contest => tournamentRecord(world, contest))
  const matches = (contests: Contest[]) => contests.map(contest => matchRecord(world, contest))
  // Finds a contest by id and insists on its type. The id of a match on a tournament path gets a
  // 404, just as an unknown id does.
  const findOne = (id: string, type: ContestType) => {
    const contest = contestById(world, id)
    if (contest.contest_type !== type) throw new Refusal(404, `There is no such ${type}.`)
    return contest
  }

  app.get('/v1/tournaments/active', { schema: { querystring: ACTIVE } }, async request => {
    const active = activeOf(world, 'tournament', request.query.league_id)
    return request.query.expanded
      ? { tournaments: tournaments(active) }
      : { tournament_ids: active.map(({ contest_id }) => contest_id) }
  })

  app.get('/v1/tournaments/tournament/:id', { schema: { params: ID_PARAM } }, async request => ({
    tournament: tournamentRecord(world, findOne(request.params.id, 'tournament')),
  }))

  app.get(
    '/v1/tournaments/league/:id',
    {
      schema: {
        params: ID_PARAM,
        querystring: fields({ status: Optional(Text()), offset: Optional(Offset) }),
      },
    },
    async request => {
      const { status: wanted, offset } = request.query
      // An unknown league gives an empty list here, not a 404. The contests keep the order in
      // which they were added to the world.
      const found = ofType(world, 'tournament')
        .filter(({ league }) => league.league_id === request.params.id)
        .filter(({ status }) => !wanted || status === wanted)
      return { tournaments: tournaments(pageOf(found, offset)) }
    },
  )

  app.get('/v1/matches/active', async () => ({
    matches: matches(ofType(world, 'match').filter(isOpen)),
  }))

  // The id must be that of a tournament, and its matches come in order of their start.
  app.get('/v1/matches/tournament/:id', { schema: { params: ID_PARAM } }, async request => ({
    matches: matches(matchesOf(world, findOne(request.params.id, 'tournament'))),
  }))

  app.get('/v1/matches/match/:id', { schema: { params: ID_PARAM } }, async request => ({
    match: matchRecord(world, findOne(request.params.id, 'match')),
  }))

  // These paths exist but refuse every id.
  for (const detail of ['details', 'scorecard', 'statistics']) {
    app.get(`/v1/tournaments/golf/${detail}/:id`, async () => {
      throw new Refusal(404, 'There is no such golf tournament.')
    })
  }
}

/**
 * Open means scheduled or live, so contests that have yet to start count as active too. Without a
 * league id, all leagues are included.
 */
function activeOf(world: World, type: ContestType, league_id?: string) {
  return ofType(world, type)
    .filter(isOpen)
    .filter(({ league }) => league_id === undefined || league.league_id === league_id)
}

/**
 * The offset counts contests, not pages: 50 starts at the fifty-first. An offset beyond the end
 * gives an empty list.
 */
function pageOf(contests: Contest[], offset = 0): Contest[] {
  return contests.slice(offset, offset + PAGE)
}

/** Returns a contest's statistics: all of them, or only those of one participant or with one name. */
function statsOf({ stats }: Contest, { participant_id, stat }: StaticDecode<typeof STATS>) {
  return [...stats]
    .map(([key, value]) => {
      // A key is either "name" or "owner:name". Reversing the parts puts the name first in both
      // cases: "1002:points" gives the name "points" and the owner "1002", while "points" gives no
      // owner. A statistic without an owner is therefore dropped when a participant is asked for.
      const [name = '', owner] = key.split(':').reverse()
      return { participant_id: owner, stat: name, value }
    })
    .filter(each => participant_id === undefined || each.participant_id === participant_id)
    .filter(each => stat === undefined || each.stat === stat)
}
