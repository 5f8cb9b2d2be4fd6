/*
 * Sends the requests for brackets, players' picks and the competitions built on brackets.
 * Published brackets come from the events service, while players' brackets and competitions are
 * handled by the competitions service. Each function makes one request and passes a failure to a
 * handler built with its own message. Nothing is kept between calls, so callers must carry ids
 * from one response to the next request.
 */
import { serverMessage } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'

/**
 * Both clients are created once, on import, and shared by the functions below. Choosing the wrong
 * one can still give a valid path, because the two services have a path in common.
 */
const competitions = service('TP_SVC_API')
const sports = service('EVENT_SVC_API')

/** A bracket that a contest can be built on. */
export type PublishedBracket = {
  /**
   * This id is what getBracketStructure and getCompetitionsForBracket take. It isn't the
   * player_bracket_id of a player's own bracket.
   */
  bracket_id: Id
  bracket_name?: string
  scheduled_datetime?: string
}

export function getActiveBrackets() {
  // The list is optional in the type, so callers have to handle a response without brackets.
  return sports
    .getAs<{ brackets?: PublishedBracket[] }>('/v1/brackets/active')
    .catch(serverMessage('Unable to get active brackets'))
}

/**
 * Returns the rounds of a published bracket. At the same path, the competitions service returns a player's
 * bracket (`getPlayerBracket`).
 */
export function getBracketStructure(bracket_id: Id) {
  return sports
    .get(path`/v1/brackets/bracket/${bracket_id}`)
    .catch(serverMessage('Unable to get bracket structure'))
}

/**
 * Takes the id of a player's bracket, not of a published one. Only the client tells this request
 * apart from getBracketStructure, so swapping the client would look the id up among the wrong
 * brackets.
 */
export function getPlayerBracket(player_bracket_id: Id) {
  return competitions
    .get(path`/v1/brackets/bracket/${player_bracket_id}`)
    .catch(serverMessage('Unable to get player bracket'))
}

/**
 * The argument is the whole request body, with no wrapping key. The same holds for the update,
 * delete and pick requests below.
 */
export function createPlayerBracket(bracket?: JsonObject) {
  return competitions
    .post('/v1/brackets/bracket/create', bracket)
    .catch(serverMessage('Unable to create player bracket'))
}

export function updatePlayerBracket(bracket?: JsonObject) {
  return competitions
    .post('/v1/brackets/bracket/update', bracket)
    .catch(serverMessage('Unable to update player bracket'))
}

export function deletePlayerBracket(bracket?: JsonObject) {
  return competitions
    .post('/v1/brackets/bracket/delete', bracket)
    .catch(serverMessage('Unable to delete player bracket'))
}

export function createBracketPick(pick?: JsonObject) {
  return competitions
    .post('/v1/brackets/pick/create', pick)
    .catch(serverMessage('Unable to create bracket pick'))
}

/**
 * Names no player in the request, only the published bracket and, if given, one competition.
 * Without competition_id, that key is passed on as undefined.
 */
export function getMyBrackets(bracket_id: Id, competition_id?: Id) {
  return competitions
    .get('/v1/brackets/player', { bracket_id, competition_id })
    .catch(serverMessage('Unable to get player brackets'))
}

/**
 * Covers active competitions only; the player's past ones come from
 * getMyHistoryBracketCompetitions in api/competitions.ts.
 */
export function getMyActiveBracketCompetitions() {
  return competitions
    .get('/v1/brackets/me/active')
    .catch(serverMessage('Unable to get active bracket competitions'))
}

export function joinBracketCompetition(entry?: JsonObject) {
  return competitions
    .post('/v1/brackets/competition/join', entry)
    .catch(serverMessage('Unable to join bracket competition'))
}

export function leaveBracketCompetition(entry?: JsonObject) {
  return competitions
    .post('/v1/brackets/competition/leave', entry)
    .catch(serverMessage('Unable to leave bracket competition'))
}

export function getBracketCompetition(bracket_competition_id: Id) {
  return competitions
    .get(path`/v1/brackets/competition/${bracket_competition_id}`)
    .catch(serverMessage('Unable to get bracket competition'))
}

export function getCompetitionsForBracket(bracket_id: Id) {
  // The plural "competitions" in this path matters: the singular form, used in
  // getBracketCompetition, is followed directly by a competition's id.
  return competitions
    .get(path`/v1/brackets/competitions/bracket/${bracket_id}`)
    .catch(serverMessage('Unable to get competitions for bracket'))
}

export function getPublicBracketCompetitions() {
  return competitions
    .get('/v1/brackets/public')
    .catch(serverMessage('Unable to get public bracket competitions'))
}

/**
 * Has no default offset, so a call without one passes undefined, whereas
 * getAdminHistoryBracketCompetitions passes 0.
 */
export function getBracketLeaderboard(bracket_competition_id: Id, offset?: number) {
  return competitions
    .get(path`/v1/brackets/competitionplayer/competition/${bracket_competition_id}`, { offset })
    .catch(serverMessage('Unable to get bracket leaderboard'))
}

/**
 * Makes the same request as getBracketPickStatsByBracket in api/competitions.ts, with another
 * failure message. A change to the path has to be made in both.
 */
export function getBracketStats(bracket_id: Id) {
  return competitions
    .get(path`/v1/brackets/bracket/stats/${bracket_id}`)
    .catch(serverMessage('Unable to get bracket stats'))
}

export function createBracketCompetition(
  bracket_competition: JsonObject,
  bracket_competition_scoring_rules: unknown,
  share?: unknown,
) {
  return competitions
    .post('/v1/brackets/competition/create', {
      bracket_competition,
      bracket_competition_scoring_rules,
      share,
    })
    .catch(serverMessage('Failed to create bracket competition'))
}

export function getAdminActiveBracketCompetitions() {
  return competitions
    .get('/v1/brackets/admin/active')
    .catch(serverMessage('Failed to get admin active bracket competitions'))
}

export function getAdminHistoryBracketCompetitions(offset = 0) {
  return competitions
    .get('/v1/brackets/admin/history', { offset })
    .catch(serverMessage('Failed to get admin history bracket competitions'))
}

export function activateBracketCompetition(bracket_competition_id: Id) {
  return competitions
    .post('/v1/brackets/competition/activate', { bracket_competition_id })
    .catch(serverMessage('Failed to activate bracket competition'))
}

/**
 * Wraps the competition under a key, unlike updatePlayerBracket, which sends its argument as the
 * body. The competition's id must be inside the object, as there is no separate argument for it.
 */
export function updateBracketCompetition(bracket_competition: JsonObject) {
  return competitions
    .post('/v1/brackets/competition/update', { bracket_competition })
    .catch(serverMessage('Failed to update bracket competition'))
}

/**
 * Changes the rules by a request of their own, so saving an edited competition together with its
 * rules takes two calls, and one can succeed while the other fails.
 */
export function updateBracketCompetitionScoringRules(
  bracket_competition_id: Id,
  bracket_competition_scoring_rules: unknown,
) {
  return competitions
    .post('/v1/brackets/competition/scoring/update', {
      bracket_competition_id,
      bracket_competition_scoring_rules,
    })
    .catch(serverMessage('Failed to update bracket competition scoring rules'))
}

export function deleteBracketCompetition(bracket_competition_id: Id) {
  // Deletion is a POST with the id in the body, as for the other changes here.
  return competitions
    .post('/v1/brackets/competition/delete', { bracket_competition_id })
    .catch(serverMessage('Failed to delete bracket competition'))
}
