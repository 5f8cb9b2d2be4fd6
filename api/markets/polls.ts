/** Poll campaigns and the older flash markets. Both belong to the players service, not the markets service. */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

/**
 * The service key decides where the requests go, so these paths work only with this client and not
 * with the one built from 'MK_SVC_API'.
 */
const players = service('AUTH_SVC_API')

/**
 * The caller's object is the whole body here and in the two admin requests below, with no wrapping
 * key added.
 */
export function generateFlashMarket(request: JsonObject) {
  return players
    .post('/admin/flash-market/generate', request)
    .catch(serverMessage('Failed to generate flash market'))
}

/**
 * Shares its name with a function in flash.ts that posts to another service and path, so the
 * import decides which one runs. Re-exporting both modules with `export *` from one index would
 * make the name ambiguous.
 */
export function createFlashMarket(flashMarket: JsonObject) {
  return players
    .post('/admin/flash-market/create', flashMarket)
    .catch(serverMessage('Failed to create flash market'))
}

export function gradeFlashMarket(result: JsonObject) {
  return players
    .post('/admin/flash-market/grade', result)
    .catch(serverMessage('Failed to grade flash market'))
}

export function getMyFlashAction() {
  return players.get('/v2/pm/action/me').catch(serverMessage('Unable to get flash action'))
}

/**
 * Takes no player id: the path ends in "me/active", and the admin listing below differs from it
 * only by path.
 */
export function getMyActiveCampaigns() {
  return players.get('/v1/polls/me/active').catch(serverMessage('Unable to get active campaigns'))
}

export function getMyAdminFlashCampaigns() {
  return players
    .get('/v1/polls/admin/active')
    .catch(serverMessage('Unable to get admin flash campaigns'))
}

export function getCompanyActiveCampaigns(company_id: Id) {
  return players
    .get(path`/v1/polls/company/active/${company_id}`)
    .catch(serverMessage('Unable to get company campaigns'))
}

export function getCompanyActiveFlashCampaigns(company_id: Id) {
  return players
    .get(path`/v1/polls/company/active/${company_id}`)
    .catch(serverMessage('Unable to get company flash campaigns'))
}

/**
 * A null or missing offset becomes 0, so the query has an explicit offset even for the first page.
 */
export function getActivePublicCampaigns(offset?: number | null) {
  return players
    .get('/v1/polls/public/active', { offset: offset ?? 0 })
    .catch(serverMessage('Failed to get active public campaigns'))
}

/** Creates a prediction campaign. Its rules are fixed, and override the caller's fields. */
export function createCampaign(fields: JsonObject) {
  // The order matters: the spread comes first so that the fixed values win. For { title: 'A',
  // break_ties: true }, the title is kept and `break_ties` is sent as false. A list of admins from
  // the caller is likewise replaced by an empty one. The caller's own object isn't changed,
  // because the fields are copied into a new one.
  const poll_campaign = {
    ...fields,
    total_responses: 0,
    market_type: 'FOR_MONEY',
    notify_poll_results: true,
    campaign_type: 'predict',
    admins: [],
    break_ties: false,
  }
  return players
    .post('/v1/polls/campaigns/campaign/create', { poll_campaign })
    .catch(serverMessage('Unable to create campaign'))
}

/**
 * Posts to the same endpoint as createCampaign but sends the campaign as given, so the caller must
 * supply the values that createCampaign would fill in.
 */
export function createPollCampaign(poll_campaign: JsonObject) {
  return players
    .post('/v1/polls/campaigns/campaign/create', { poll_campaign })
    .catch(serverMessage('Unable to create poll campaign'))
}

export function getCampaignDetails(campaign_id: Id) {
  return players
    .get(path`/v1/polls/campaigns/campaign/${campaign_id}`)
    .catch(serverMessage('Unable to get campaign details'))
}

/**
 * The path has the single segment "campaign", where getCampaignDetails has "campaigns/campaign".
 * The two differ only there, and both take the campaign's id.
 */
export function getCampaignPolls(campaign_id: Id) {
  return players
    .get(path`/v1/polls/campaign/${campaign_id}`)
    .catch(serverMessage('Unable to get campaign polls'))
}

export function getPollDetails(poll_id: Id) {
  return players
    .get(path`/v1/polls/poll/${poll_id}`)
    .catch(serverMessage('Unable to get poll details'))
}

/**
 * Sends the request as the whole body. To match what createPollFromDraft sends, the caller has to
 * pass { poll: ... } and not the bare poll.
 */
export function createPoll(request: JsonObject) {
  return players
    .post('/v1/polls/poll/create', request)
    .catch(serverMessage('Unable to create poll'))
}

/**
 * Wraps the poll itself: a draft { title: 'A' } is sent as { poll: { title: 'A' } }. Passing an
 * object that already has a `poll` key would nest it twice.
 */
export function createPollFromDraft(poll: JsonObject) {
  return players
    .post('/v1/polls/poll/create', { poll })
    .catch(serverMessage('Unable to create poll'))
}

export function updatePoll(poll: JsonObject) {
  return players
    .post('/v1/polls/poll/update', { poll })
    .catch(serverMessage('Unable to update poll'))
}

/**
 * Unlike updatePoll, this doesn't wrap its argument, so the caller builds the complete body.
 */
export function updatePollImage(request: JsonObject) {
  return players
    .post('/v1/polls/poll/image', request)
    .catch(serverMessage('Unable to update poll image'))
}

/**
 * This and the requests down to deletePoll pass the caller's object through unchanged. As
 * JsonObject prescribes no particular keys, the compiler doesn't notice if the one that identifies
 * the poll is left out.
 */
export function activatePoll(request: JsonObject) {
  return players
    .post('/v1/polls/poll/activate', request)
    .catch(serverMessage('Unable to activate poll'))
}

export function pausePoll(request: JsonObject) {
  return players.post('/v1/polls/poll/pause', request).catch(serverMessage('Unable to pause poll'))
}

export function resumePoll(request: JsonObject) {
  return players
    .post('/v1/polls/poll/resume', request)
    .catch(serverMessage('Unable to resume poll'))
}

/**
 * Adds no on or off value of its own; the body holds just what the caller put in it.
 */
export function toggleFlash(request: JsonObject) {
  return players
    .post('/v1/polls/poll/flash', request)
    .catch(serverMessage('Unable to toggle flash active'))
}

export function setWinner(request: JsonObject) {
  return players
    .post('/v1/polls/poll/winner', request)
    .catch(serverMessage('Unable to update winner'))
}

export function closePoll(request: JsonObject) {
  return players.post('/v1/polls/poll/close', request).catch(serverMessage('Unable to close poll'))
}

export function voidPoll(request: JsonObject) {
  return players.post('/v1/polls/poll/void', request).catch(serverMessage('Unable to void poll'))
}

export function deletePoll(request: JsonObject) {
  return players
    .post('/v1/polls/poll/delete', request)
    .catch(serverMessage('Unable to delete poll'))
}

/**
 * Options are wrapped under `poll_option`, here and in updatePollOption, so callers pass the bare
 * option. Any link to its poll has to be among the option's own fields, since there is no separate
 * parameter for it.
 */
export function createPollOption(poll_option: JsonObject) {
  return players
    .post('/v1/polls/poll/option/create', { poll_option })
    .catch(serverMessage('Unable to create poll option'))
}

export function updatePollOption(poll_option: JsonObject) {
  return players
    .post('/v1/polls/poll/option/update', { poll_option })
    .catch(serverMessage('Unable to update poll option'))
}
