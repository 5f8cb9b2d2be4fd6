/**
 * The older calcuttas: auctions in which entrants bid for the competitors of a tournament. They bid with
 * money from an escrow account, which they have in each competition. Newer calcuttas are in
 * `api/engagements`.
 */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

/**
 * One client, created on import, serves every function below. Each makes a single request and
 * passes a failure to a handler built with its own message.
 */
const competitions = service('TP_SVC_API')

/**
 * Sends the competition's fields as the body itself. updateCalcuttaCompetition instead nests them
 * under "competition", so the two bodies can't be exchanged.
 */
export function createCalcuttaCompetition(competition: JsonObject) {
  return competitions
    .post('/v1/calcutta/competition/create', competition)
    .catch(serverMessage('Unable to create calcutta competition'))
}

export function getCalcuttaCompetition(calcutta_competition_id: Id) {
  return competitions
    .get(path`/v1/calcutta/competition/${calcutta_competition_id}`)
    .catch(serverMessage('Unable to get calcutta competition'))
}

/**
 * The object must contain the competition's id, because neither the path nor another argument
 * identifies it.
 */
export function updateCalcuttaCompetition(competition: JsonObject) {
  return competitions
    .post('/v1/calcutta/competition/update', { competition })
    .catch(serverMessage('Unable to update calcutta competition'))
}

export function deleteCalcuttaCompetition(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/competition/delete', { calcutta_competition_id })
    .catch(serverMessage('Unable to delete calcutta competition'))
}

/**
 * Sends only the id, so any edits have to be saved first with the update functions.
 */
export function activateCalcuttaCompetition(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/competition/activate', { calcutta_competition_id })
    .catch(serverMessage('Unable to activate calcutta competition'))
}

/**
 * The entry is the entire body, so it has to name the competition itself. leaveCalcutta takes the
 * id alone and builds the body from it.
 */
export function joinCalcutta(entry: JsonObject) {
  return competitions
    .post('/v1/calcutta/competition/join', entry)
    .catch(serverMessage('Unable to join calcutta'))
}

export function leaveCalcutta(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/competition/leave', { calcutta_competition_id })
    .catch(serverMessage('Unable to leave calcutta'))
}

/**
 * A separate request from startCalcuttaAuction, with its own path; calling one doesn't call the
 * other.
 */
export function startSweepstakesCompetition(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/competition/start-sweepstakes', { calcutta_competition_id })
    .catch(serverMessage('Unable to start sweepstakes competition'))
}

/**
 * Takes a list, so several items can be added to a competition in one request.
 */
export function addCalcuttaItems(calcutta_competition_id: Id, items: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/items/add', { calcutta_competition_id, items })
    .catch(serverMessage('Unable to add items'))
}

/**
 * Needs the id of the auction item, not of the competition, and removes one item per call.
 */
export function removeCalcuttaItem(calcutta_auction_item_id: Id) {
  return competitions
    .post('/v1/calcutta/items/remove', { calcutta_auction_item_id })
    .catch(serverMessage('Unable to remove item'))
}

/**
 * Passes the items on as given. The position of each isn't worked out from its index here, so the
 * caller has to supply whatever states the order.
 */
export function reorderCalcuttaItems(calcutta_competition_id: Id, items: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/items/reorder', { calcutta_competition_id, items })
    .catch(serverMessage('Unable to reorder items'))
}

/**
 * The shuffling isn't done on the client: only the competition's id is sent. Screens that show the
 * items need to read the order again afterwards.
 */
export function randomizeCalcuttaItems(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/items/randomize', { calcutta_competition_id })
    .catch(serverMessage('Unable to randomize items'))
}

/**
 * Payout rules and rounds each have their own request, apart from updateCalcuttaCompetition.
 * Saving all three takes three calls, with no rollback here if a later one fails.
 */
export function updateCalcuttaPayoutRules(calcutta_competition_id: Id, payout_rules: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/payout-rules/update', { calcutta_competition_id, payout_rules })
    .catch(serverMessage('Unable to update payout rules'))
}

export function updateCalcuttaRounds(calcutta_competition_id: Id, rounds: JsonObject[]) {
  return competitions
    .post('/v1/calcutta/rounds/update', { calcutta_competition_id, rounds })
    .catch(serverMessage('Unable to update rounds'))
}

/**
 * The amount is sent exactly as given, with no rounding, conversion or check for zero or negative
 * values. For example, an amount of 25 for competition 7 is sent as { calcutta_competition_id: 7,
 * amount: 25 }.
 */
export function depositToEscrow(calcutta_competition_id: Id, amount: number) {
  return competitions
    .post('/v1/calcutta/escrow/deposit', { calcutta_competition_id, amount })
    .catch(serverMessage('Unable to deposit to escrow'))
}

/**
 * The direction is set by the path, not by the sign: a withdrawal of 25 is sent as 25, not as -25.
 */
export function withdrawFromEscrow(calcutta_competition_id: Id, amount: number) {
  return competitions
    .post('/v1/calcutta/escrow/withdraw', { calcutta_competition_id, amount })
    .catch(serverMessage('Unable to withdraw from escrow'))
}

/**
 * Reads the balance for one competition, since escrow is held per competition. The request has no
 * player id.
 */
export function getEscrowBalance(calcutta_competition_id: Id) {
  return competitions
    .get(path`/v1/calcutta/escrow/${calcutta_competition_id}`)
    .catch(serverMessage('Unable to get escrow balance'))
}

/**
 * The auction functions from here to the rollback send commands and keep no state of their own.
 * They don't check whether an auction is running or paused; getCalcuttaAuctionStatus reads that.
 */
export function startCalcuttaAuction(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/auction/start', { calcutta_competition_id })
    .catch(serverMessage('Unable to start auction'))
}

/**
 * Names no item, only the competition, so the caller doesn't choose which one comes next. A
 * repeated call is a second request to advance.
 */
export function nextCalcuttaAuctionItem(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/auction/next-item', { calcutta_competition_id })
    .catch(serverMessage('Unable to advance to next item'))
}

export function closeCalcuttaAuction(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/auction/close', { calcutta_competition_id })
    .catch(serverMessage('Unable to close auction'))
}

export function pauseCalcuttaAuction(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/auction/pause', { calcutta_competition_id })
    .catch(serverMessage('Unable to pause auction'))
}

export function resumeCalcuttaAuction(calcutta_competition_id: Id) {
  return competitions
    .post('/v1/calcutta/auction/resume', { calcutta_competition_id })
    .catch(serverMessage('Unable to resume auction'))
}

/**
 * The target is a place in the auction's order, not an item's id: 3 is sent as rollback_to_order:
 * 3.
 */
export function rollbackCalcuttaAuction(calcutta_competition_id: Id, rollback_to_order: number) {
  return competitions
    .post('/v1/calcutta/auction/rollback', { calcutta_competition_id, rollback_to_order })
    .catch(serverMessage('Unable to rollback auction'))
}

/**
 * Returns the status once per call. It opens no subscription, so a live view has to call it again
 * or get updates elsewhere.
 */
export function getCalcuttaAuctionStatus(calcutta_competition_id: Id) {
  return competitions
    .get(path`/v1/calcutta/auction/status/${calcutta_competition_id}`)
    .catch(serverMessage('Unable to get auction status'))
}

/**
 * The bid is the whole body, so the object must say what is bid on and how much.
 */
export function placeCalcuttaBid(bid: JsonObject) {
  return competitions.post('/v1/calcutta/bid', bid).catch(serverMessage('Unable to place bid'))
}

/**
 * Needs the id of the bid itself, not of the item or the competition.
 */
export function cancelCalcuttaBid(calcutta_bid_id: Id) {
  return competitions
    .post('/v1/calcutta/bid/cancel', { calcutta_bid_id })
    .catch(serverMessage('Unable to cancel bid'))
}

/**
 * Round results and final placements are reported by separate requests, and both take the result
 * as the whole body. The template versions in templates.ts use other paths.
 */
export function resolveCalcuttaRound(result: JsonObject) {
  return competitions
    .post('/v1/calcutta/round/resolve', result)
    .catch(serverMessage('Unable to resolve round'))
}

export function resolveCalcuttaPlacements(result: JsonObject) {
  return competitions
    .post('/v1/calcutta/placements/resolve', result)
    .catch(serverMessage('Unable to resolve placements'))
}

export function getActivePublicCalcuttas() {
  return competitions
    .get('/v1/calcutta/public')
    .catch(serverMessage('Unable to get public calcuttas'))
}

export function getMyActiveCalcuttas() {
  return competitions
    .get('/v1/calcutta/me/active')
    .catch(serverMessage('Unable to get active calcuttas'))
}

/**
 * An omitted offset is sent as 0, so the first call needs no argument; a call with 20 sends {
 * offset: 20 }.
 */
export function getMyHistoryCalcuttas(offset = 0) {
  return competitions
    .get('/v1/calcutta/me/history', { offset })
    .catch(serverMessage('Unable to get calcutta history'))
}

export function getMyAdminCalcuttas() {
  return competitions
    .get('/v1/calcutta/me/admin')
    .catch(serverMessage('Unable to get admin calcuttas'))
}

/**
 * The competition goes into the path and the offset into the query. Without an offset, the
 * leaderboard is read from 0.
 */
export function getCalcuttaLeaderboard(calcutta_competition_id: Id, offset = 0) {
  return competitions
    .get(path`/v1/calcutta/leaderboard/${calcutta_competition_id}`, { offset })
    .catch(serverMessage('Unable to get leaderboard'))
}
