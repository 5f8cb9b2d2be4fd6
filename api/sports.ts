/*
 * Requests leagues, games, tournaments, matches, brackets, statistics and prices from the service
 * behind EVENT_SVC_API. Each request hands its rejection to `serverMessage` with a text for that
 * operation. The five typed bulk lookups share `getBulk`, which answers an empty list without the
 * network; the other functions always send a request. Replies without a type argument have no
 * declared shape, so callers must check what they read. Most calls only read, but a few POST
 * requests change data or start a load on the server.
 */
import { serverMessage } from './transport/errorHandlers'
import { omitEmpty } from './transport/omitEmpty'
import { path } from './transport/path'
import { service } from './transport/service'
import type { ContestType, Id, JsonObject } from './transport/wire'

const sports = service('EVENT_SVC_API')

/**
 * Only the id is certain. Sorting by `priority` needs a default for leagues without one, since
 * comparing with undefined gives no usable order.
 */
export type League = {
  league_id: Id
  league_name?: string
  /** The URL of the league's logo. */
  league_image?: string
  /** "active" if the app offers the league. */
  status?: string
  /** Leagues with lower numbers are listed first. */
  priority?: number
  sport?: string
}

/** A game. On the trading board, it is the contest with the same id and the type "team". */
export type SportsEvent = {
  event_id: Id
  status?: string
  /** The period and the clock while the game is running. */
  time_detail?: string
  scheduled_datetime?: string
  title?: string
  event_title?: string
  event_sub_title?: string
  away?: SportsTeam
  home?: SportsTeam
  away_sub_title?: string
  home_sub_title?: string
  /**
   * A score of 0 is real and a missing one isn't, so test for undefined before hiding a score.
   */
  away_team_score?: number
  home_team_score?: number
  event_scoring?: SportsPeriod[]
  info?: {
    venue?: { name?: string; city?: string; state?: string }
    broadcast?: { network?: string }
    weather?: { condition?: string; temp?: number }
  }
}

/**
 * `abbr` and `abbreviation` serve different purposes and either may be missing, so don't read one
 * in place of the other.
 */
export type SportsTeam = {
  name?: string
  /** The city or region that the team plays for. */
  market_name?: string
  /** The short name that the app shows in place of a logo. */
  abbr?: string
  /** The short name by which the app finds the team in a search. */
  abbreviation?: string
  city?: string
  image?: { url?: string }
  primary_color?: string
  /** Above 0 for a ranked team. */
  rank?: number
  division?: string
  sub_division?: string
}

/**
 * Recognize a finished period by excluding "not_started" and "active", as there is no single value
 * for it. A missing status says nothing either way.
 */
export type SportsPeriod = {
  period: number
  away_period_score?: number
  home_period_score?: number
  /** "not_started", "active" or, after the period, another value. */
  status?: string
}

export type SportsTournament = {
  tournament_id: Id
  tournament_name?: string
  scheduled_datetime?: string
  status?: string
}

export type SportsMatch = {
  match_id: Id
  match_title?: string
  scheduled_datetime?: string
  status?: string
}

/** A league's games on one date, and all dates ("YYYY-MM-DD", ascending) on which it has games. */
export type LeagueDay = { days?: string[]; events?: SportsEvent[] }

/** Requests the records whose field `attribute` has one of the values. */
export type BulkRequest = { attribute: string; values: Id[] }

/** Contains only the list that was requested. */
export type BulkResponse = {
  /**
   * The one key that isn't a list, which is why `getBulk` excludes it. Every other key here is
   * accepted as a list name and becomes part of a URL, so add one only if the service has a
   * matching bulk path.
   */
  message?: string
  athletes?: JsonObject[]
  teams?: JsonObject[]
  events?: SportsEvent[]
  tournaments?: SportsTournament[]
  matches?: SportsMatch[]
}

/**
 * Without ids, this returns an empty list and sends no request, so it works even before the session has
 * started.
 */
async function getBulk(
  list: Exclude<keyof BulkResponse, 'message'>,
  request: BulkRequest,
): Promise<BulkResponse> {
  // The computed key gives the empty reply the same shape as a real one: for "teams" it is `{
  // message: 'No values', teams: [] }`. A `message` alone is therefore no sign of failure.
  if (request.values.length === 0) return { message: 'No values', [list]: [] }
  // One name selects the path, the reply's field and the error text: "events" requests
  // /v1/events/bulk/get and fails with "Unable to get events".
  return sports
    .postAs<BulkResponse>(`/v1/${list}/bulk/get`, request)
    .catch(serverMessage(`Unable to get ${list}`))
}

/**
 * The caller chooses the field to match, for example `{ attribute: 'athlete_id', values: [7, 9]
 * }`.
 */
export function getBulkAthletes(request: BulkRequest) {
  return getBulk('athletes', request)
}

export function getBulkTeams(request: BulkRequest) {
  return getBulk('teams', request)
}

export function getBulkEvents(request: BulkRequest) {
  return getBulk('events', request)
}

export function getBulkTournaments(request: BulkRequest) {
  return getBulk('tournaments', request)
}

export function getBulkMatches(request: BulkRequest) {
  return getBulk('matches', request)
}

export function getLeagues(status?: string) {
  return sports
    .getAs<{ leagues?: League[] }>('/v1/leagues/', omitEmpty({ status }))
    .catch(serverMessage('Unable to retrieve leagues'))
}

/**
 * `date` has the same form as the entries of `days` in the reply, so a date picked from that list
 * can be passed straight back. The day on which a late game falls depends on the time zone.
 */
export function getEventsByDate(league_id: Id, date: string, timezone?: string) {
  return sports
    .getAs<LeagueDay>(path`/v1/events/league/date/${league_id}/${date}`, omitEmpty({ timezone }))
    .catch(serverMessage('Unable to get events by date'))
}

/**
 * The filters are positional, so skipped ones need undefined: `getActiveEvents(undefined,
 * undefined, true)` sets only `expanded`.
 */
export function getActiveEvents(league_id?: Id, type?: string, expanded?: boolean) {
  return sports
    .get('/v1/events/active', omitEmpty({ league_id, type, expanded }))
    .catch(serverMessage('Unable to retrieve active event ids'))
}

export function searchEvents(search: JsonObject) {
  return sports.post('/v1/events/search', search).catch(serverMessage('Unable to retrieve event'))
}

export function getActiveTournaments(league_id?: Id, expanded?: boolean) {
  return sports
    .get('/v1/tournaments/active', omitEmpty({ league_id, expanded }))
    .catch(serverMessage('Unable to retrieve active tournament ids'))
}

export function searchTournaments(search: JsonObject) {
  return sports
    .post('/v1/tournaments/search/value', search)
    .catch(serverMessage('Unable to retrieve tournaments'))
}

export function searchContests(search: JsonObject) {
  return sports
    .post('/v1/contests/search', search)
    .catch(serverMessage('Unable to search contests'))
}

export function getTournamentById(tournament_id: Id) {
  return sports
    .get(path`/v1/tournaments/tournament/${tournament_id}`)
    .catch(serverMessage('unable to get tournament'))
}

/**
 * `status` comes before `offset`, so paging without a status filter needs undefined in its place.
 */
export function getTournamentsByLeagueId(league_id: Id, status?: string, offset?: number) {
  return sports
    .get(path`/v1/tournaments/league/${league_id}`, { offset, status })
    .catch(serverMessage('Unable to get tournaments by league'))
}

export function removeTournamentParticipant(tournament_id: Id, participant_id: Id) {
  return sports
    .post('/v1/tournaments/tournament/participant/remove', { tournament_id, participant_id })
    .catch(serverMessage('Unable to remove tournament participant'))
}

export function getActiveMatches() {
  return sports
    .getAs<{ matches?: SportsMatch[] }>('/v1/matches/active')
    .catch(serverMessage('Unable to get matches'))
}

export function getMatchesByTournamentId(tournament_id: Id) {
  return sports
    .get(path`/v1/matches/tournament/${tournament_id}`)
    .catch(serverMessage('unable to get matches'))
}

/**
 * Posts to a separate load endpoint with the id in the body. To just read the matches, use
 * `getMatchesByTournamentId`.
 */
export function loadMatchesByTournamentId(tournament_id: Id) {
  return sports
    .post('/v1/matches/tournament/load', { tournament_id })
    .catch(serverMessage('Unable to load matches by tournament'))
}

export function getMatchById(match_id: Id) {
  return sports
    .get(path`/v1/matches/match/${match_id}`)
    .catch(serverMessage('unable to get matches'))
}

export function getGolfDetails(tournament_id: Id, year?: number) {
  return sports
    .get(path`/v1/tournaments/golf/details/${tournament_id}`, omitEmpty({ year }))
    .catch(serverMessage('Unable to get leaders for tournament id'))
}

/**
 * Athlete and round are independent filters. For one round without choosing an athlete, pass
 * undefined as the second argument.
 */
export function getGolfScorecard(tournament_id: Id, athlete_id?: Id, round_number?: number) {
  return sports
    .get(
      path`/v1/tournaments/golf/scorecard/${tournament_id}`,
      omitEmpty({ athlete_id, round_number }),
    )
    .catch(serverMessage('Unable to retrieve scorecard'))
}

export function getGolfStatistics(tournament_id: Id) {
  return sports
    .get(path`/v1/tournaments/golf/statistics/${tournament_id}`)
    .catch(serverMessage('Unable to retrieve stats'))
}

/**
 * Doesn't go through `getBulk`, because the body is a plain `bracket_ids` list without an
 * attribute. An empty list is therefore sent to the service, so callers may want to check for it
 * first.
 */
export function getBulkBrackets(bracket_ids: Id[]) {
  return sports
    .post('/v1/brackets/bulk/get', { bracket_ids })
    .catch(serverMessage('Failed to get brackets by IDs'))
}

export function getBracketById(bracket_id: Id) {
  return sports
    .get(path`/v1/brackets/bracket/${bracket_id}`)
    .catch(serverMessage('Unable to get bracket'))
}

/** Opens the league's default markets for a game. */
export function activateEvent(event_id: Id) {
  return sports
    .post('/v1/events/event/activate', { event_id })
    .catch(serverMessage('Unable to activate event'))
}

/**
 * The type is part of the address because an id alone doesn't identify a contest; a game is the
 * contest with its id and the type "team". `participant_type` and `participant_id` describe the
 * same participant, so pass them together.
 */
export function getContestStats(
  contest_type: ContestType,
  contest_id: Id,
  participant_type?: string,
  participant_id?: Id,
  stat?: string,
) {
  return sports
    .get(path`/v1/stats/contest/${contest_type}/${contest_id}`, {
      participant_type,
      participant_id,
      stat,
    })
    .catch(serverMessage('Unable to get contest stats'))
}

/**
 * The `then` drops the reply, so the promise only tells when the request has completed. To get
 * prices, call `getExternalPrices` or `bulkGetExternalPrices` afterwards.
 */
export function refreshExternalPrices(price_request: JsonObject): Promise<void> {
  return sports
    .post('/v1/prices/event/load', { price_request })
    .then(() => undefined)
    .catch(serverMessage('Unable to refresh external prices'))
}

/**
 * Type and id are required and select the event; the remaining arguments are optional filters sent
 * as parameters.
 */
export function getExternalPrices(
  event_type: ContestType,
  event_id: Id,
  market_id?: Id,
  side?: string,
  participant_id?: Id,
  external_name?: string,
) {
  return sports
    .get(path`/v1/prices/latest/${event_type}/${event_id}`, {
      market_id,
      side,
      participant_id,
      external_name,
    })
    .catch(serverMessage('Unable to get external prices'))
}

/**
 * The ids come first here, while `getExternalPrices` starts with the type. All events in one call
 * share that type, so mixed types need separate calls.
 */
export function bulkGetExternalPrices(event_ids: Id[], event_type: ContestType) {
  return sports
    .post('/v1/prices/latest/bulk/get', { event_ids, event_type })
    .catch(serverMessage('Unable to bulk get external prices'))
}

export function getTeamById(team_id: Id) {
  return sports.get(path`/v1/teams/team/${team_id}`).catch(serverMessage('Unable to get team'))
}

export function getTeamsByLeague(league_id: Id) {
  return sports
    .get(path`/v1/teams/league/${league_id}`)
    .catch(serverMessage('Unable to get teams by league'))
}

export function getAthletesByLeague(league_id: Id) {
  return sports
    .get(path`/v1/athletes/league/${league_id}`)
    .catch(serverMessage('Unable to get athletes by league'))
}

/**
 * Despite its plural name, `teams` is a single `Id` that fills one segment of the URL, not an
 * array. `offset` pages through the games.
 */
export function getUpcomingScheduleByTeams(teams: Id, offset?: number) {
  return sports
    .get(path`/v1/teams/schedule/upcoming/${teams}`, { offset })
    .catch(serverMessage('Unable to get upcoming schedule'))
}

/**
 * Takes the same arguments as the upcoming schedule but has its own list, so keep a separate
 * `offset` for each.
 */
export function getPastScheduleByTeams(teams: Id, offset?: number) {
  return sports
    .get(path`/v1/teams/schedule/past/${teams}`, { offset })
    .catch(serverMessage('Unable to get past schedule'))
}
