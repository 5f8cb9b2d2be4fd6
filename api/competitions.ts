/*
 * Sends the requests for competitions, seasons and squares: listing, joining by code, managing,
 * exporting and reading results. They share one client of the competitions service, and each
 * function makes a single request whose failure goes to a handler built with its own message. The
 * kinds are kept apart by path and by id: squares take sq_comp_id, other competitions
 * competition_id. Nothing is stored between calls, so a competition, its matches and their markets
 * are built by separate requests that the caller puts in order.
 */
import { serverMessage } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'
import type { ContestType, Id, JsonObject } from './transport/wire'

const competitions = service('TP_SVC_API')

export function getActivePublicCompetitions() {
  return competitions
    .get('/v2/competitions/public')
    .catch(serverMessage('Failed to get active public competitions'))
}

export function getActivePublicSeasons() {
  return competitions
    .get('/v2/competitions/seasons/public')
    .catch(serverMessage('Failed to get active public seasons'))
}

/**
 * Squares have their own v1 paths, while the public competitions and seasons above use v2. The
 * version is part of each path and can't be changed for all at once.
 */
export function getActivePublicSquares() {
  return competitions
    .get('/v1/squares/public')
    .catch(serverMessage('Failed to get active public squares'))
}

export function getCompetitionOptions() {
  return competitions
    .get('/v1/competitions/options')
    .catch(serverMessage('Failed to get competition options'))
}

/**
 * Sends the code in a POST body although it only reads, which keeps the code out of the URL.
 */
export function getPrivateEngage(code: string) {
  return competitions
    .post('/v2/competitions/private', { code })
    .catch(serverMessage('Failed to get private engagement'))
}

/**
 * Checks a code through a path of its own; getPrivateEngage is the one that fetches what a code
 * belongs to.
 */
export function checkCompetitionCode(code: string) {
  return competitions
    .post('/v2/competitions/code/check', { code })
    .catch(serverMessage('Failed to check code'))
}

export function getMyActiveCompetitions() {
  return competitions
    .get('/v2/competitions/me/active')
    .catch(serverMessage('Failed to get active competitions'))
}

export function getMyActiveSeasons() {
  return competitions
    .get('/v2/competitions/seasons/me/active')
    .catch(serverMessage('Failed to get active seasons'))
}

export function getMyActiveSquares() {
  return competitions
    .get('/v1/squares/me/active')
    .catch(serverMessage('Failed to get active squares'))
}

/**
 * Without an argument, the history is read from offset 0. The four history functions here work
 * alike, but each reads one kind, so a combined history needs four calls with separate offsets.
 */
export function getMyHistoryCompetitions(offset = 0) {
  return competitions
    .get('/v2/competitions/me/history', { offset })
    .catch(serverMessage('Failed to get competition history'))
}

export function getMyHistorySeasons(offset = 0) {
  return competitions
    .get('/v2/competitions/seasons/me/history', { offset })
    .catch(serverMessage('Failed to get season history'))
}

/**
 * Reads bracket competitions, although the other requests for them are in api/brackets.ts.
 */
export function getMyHistoryBracketCompetitions(offset = 0) {
  return competitions
    .get('/v1/brackets/me/history', { offset })
    .catch(serverMessage('Failed to get bracket history'))
}

export function getMyHistorySquares(offset = 0) {
  return competitions
    .get('/v1/squares/me/history', { offset })
    .catch(serverMessage('Failed to get squares history'))
}

/**
 * The competition's fields are the body itself. updateCompetition nests them under "competition",
 * and squares are nested for both creation and update.
 */
export function createCompetition(competition?: JsonObject) {
  return competitions
    .post('/v2/competitions/competition/create', competition)
    .catch(serverMessage('Failed to create competition'))
}

export function createSquaresCompetition(squares_competition: JsonObject) {
  return competitions
    .post('/v1/squares/competition/create', { squares_competition })
    .catch(serverMessage('Failed to create squares competition'))
}

/**
 * The id goes under sq_comp_id, the key that the squares requests use in place of competition_id.
 */
export function activateSquares(sq_comp_id: Id) {
  return competitions
    .post('/v1/squares/competition/activate', { sq_comp_id })
    .catch(serverMessage('Failed to activate squares competition'))
}

export function getTemplateCompetitions() {
  return competitions
    .get('/v2/competitions/templates')
    .catch(serverMessage('Failed to get template competitions'))
}

/**
 * The defaults apply separately: a call with only 20 sends { offset: 20, status: 'active' }. To
 * change the status from the start of the list, 0 has to be passed first.
 */
export function getMyAdminCompetitions(offset = 0, status = 'active') {
  return competitions
    .get('/v2/competitions/admin', { offset, status })
    .catch(serverMessage('Failed to get admin competitions'))
}

/**
 * Active and past squares have separate paths, where getMyAdminCompetitions uses one path and a
 * status. Only the history takes an offset.
 */
export function getAdminActiveSquares() {
  return competitions
    .get('/v1/squares/admin/active')
    .catch(serverMessage('Failed to get admin active squares'))
}

export function getAdminHistorySquares(offset = 0) {
  return competitions
    .get('/v1/squares/admin/history', { offset })
    .catch(serverMessage('Failed to get admin history squares'))
}

/**
 * The competition's id must be inside the object, since no other argument names it.
 */
export function updateCompetition(competition: JsonObject) {
  return competitions
    .post('/v2/competitions/competition/update', { competition })
    .catch(serverMessage('Failed to update competition'))
}

export function activateCompetition(competition_id: Id) {
  return competitions
    .post('/v2/competitions/competition/activate', { competition_id })
    .catch(serverMessage('Failed to activate competition'))
}

/**
 * Pausing and resuming are two requests, not a toggle, so the caller has to know which state it
 * wants.
 */
export function pauseCompetition(competition_id: Id) {
  return competitions
    .post('/v2/competitions/competition/pause', { competition_id })
    .catch(serverMessage('Failed to pause competition'))
}

export function resumeCompetition(competition_id: Id) {
  return competitions
    .post('/v2/competitions/competition/resume', { competition_id })
    .catch(serverMessage('Failed to resume competition'))
}

export function deleteCompetition(competition_id: Id) {
  return competitions
    .post('/v2/competitions/competition/delete', { competition_id })
    .catch(serverMessage('Failed to delete competition'))
}

/**
 * The match is the body itself and has to name its competition. The update below nests the match
 * under competition_match instead.
 */
export function createCompetitionMatch(match?: JsonObject) {
  return competitions
    .post('/v2/competitions/match/create', match)
    .catch(serverMessage('Failed to create competition match'))
}

export function updateCompetitionMatch(competition_match: JsonObject) {
  return competitions
    .post('/v2/competitions/match/update', { competition_match })
    .catch(serverMessage('Failed to update competition match'))
}

export function deleteCompetitionMatch(competition_match_id: Id) {
  return competitions
    .post('/v2/competitions/match/delete', { competition_match_id })
    .catch(serverMessage('Failed to delete competition match'))
}

/**
 * Works on a list, so the markets of a match can be created in one request. A single market still
 * has to be put in an array.
 */
export function createCompetitionMatchMarkets(competition_match_markets: JsonObject[]) {
  return competitions
    .post('/v2/competitions/market/create', { competition_match_markets })
    .catch(serverMessage('Failed to create competition match markets'))
}

export function updateCompetitionMatchMarkets(competition_match_markets: JsonObject[]) {
  return competitions
    .post('/v2/competitions/market/update', { competition_match_markets })
    .catch(serverMessage('Failed to update competition match markets'))
}

/**
 * Takes the ids of the markets, not the market objects that the create and update requests take.
 */
export function deleteCompetitionMatchMarkets(competition_match_market_ids: Id[]) {
  return competitions
    .post('/v2/competitions/market/delete', { competition_match_market_ids })
    .catch(serverMessage('Failed to delete competition match markets'))
}

export function updateSquaresCompetition(squares_competition: JsonObject) {
  return competitions
    .post('/v1/squares/competition/update', { squares_competition })
    .catch(serverMessage('Failed to update squares competition'))
}

export function deleteSquaresCompetition(sq_comp_id: Id) {
  return competitions
    .post('/v1/squares/competition/delete', { sq_comp_id })
    .catch(serverMessage('Failed to delete squares competition'))
}

export function getCompetitionStats(competition_id: Id) {
  return competitions
    .get(path`/v2/competitions/stats/competition/${competition_id}`)
    .catch(serverMessage('Failed to get competition stats'))
}

export function getCompetitionSummaries(competition_id: Id) {
  return competitions
    .get(path`/v2/competitions/summaries/${competition_id}`)
    .catch(serverMessage('Failed to get competition summaries'))
}

/**
 * The response is asked for as text, since it is an export to be saved and not data to be read as
 * JSON. The undefined holds the place of the query, so that the options arrive as the third
 * argument.
 */
export function exportCompetitionLeaders(competition_id: Id) {
  return competitions
    .get(path`/v2/competitions/export/competition/${competition_id}`, undefined, {
      responseType: 'text',
    })
    .catch(serverMessage('Failed to export competition leaders'))
}

/**
 * Exports all matches' data by the competition's id, or passes on an event's id and type as the
 * query. Both are optional and independent in the signature, so the caller has to give them
 * together where an event is meant.
 */
export function exportCompetitionData(competition_id: Id, event_id?: Id, event_type?: ContestType) {
  return competitions
    .get(
      path`/v2/competitions/export/matches/${competition_id}`,
      { event_id, event_type },
      { responseType: 'text' },
    )
    .catch(serverMessage('Failed to export competition data'))
}

/**
 * Makes the same request as getBracketStats in api/brackets.ts and differs only in its failure
 * message, so both need the same change if the path moves.
 */
export function getBracketPickStatsByBracket(bracket_id: Id) {
  return competitions
    .get(path`/v1/brackets/bracket/stats/${bracket_id}`)
    .catch(serverMessage('Failed to get bracket pick stats'))
}

/**
 * Uses a v1 path, unlike the v2 paths of the stats and summaries for the same competition id.
 */
export function getCompetitionById(competition_id: Id) {
  return competitions
    .get(path`/v1/competitions/competition/${competition_id}`)
    .catch(serverMessage('Failed to get competition'))
}

/**
 * The only path here that starts with /tp and has no version, so a change to the versioned squares
 * paths doesn't cover it.
 */
export function getSquareCompetitionById(sq_comp_id: Id) {
  return competitions
    .get(path`/tp/squares/comp/details/${sq_comp_id}`)
    .catch(serverMessage('Failed to get squares competition'))
}
