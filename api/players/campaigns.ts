/*
 * Wraps the auth service's endpoints for campaigns, their participants and polls, and two lists of
 * markets. Each function sends one request and attaches a `serverMessage` handler. The responses
 * have no declared type here, so callers have to check their shape.
 */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export function getCampaignById(campaign_id: Id) {
  return auth
    .get(path`/v1/campaigns/campaign/${campaign_id}`)
    .catch(serverMessage('Unable to get campaign'))
}

export function joinCampaign(campaign_id: Id) {
  return auth
    .post('/v1/campaigns/campaign/join', { campaign_id })
    .catch(serverMessage('Unable to join campaign'))
}

/**
 * Takes the id of the participation, not the campaign id that `joinCampaign` takes. Both have the
 * type `Id`, so the compiler won't notice a mix-up.
 */
export function leaveCampaign(campaign_participant_id: Id) {
  return auth
    .post('/v1/campaigns/campaign/leave', { campaign_participant_id })
    .catch(serverMessage('Unable to leave campaign'))
}

export function getMyCampaignParticipants() {
  return auth
    .get('/v1/campaigns/participant/me')
    .catch(serverMessage('Unable to get campaign participants'))
}

/**
 * The arguments become two path segments in this order: ('a', 'b') requests
 * `/v1/campaigns/locate/a/b`.
 */
export function getCampaignsByLocation(first: string, second: string) {
  return auth
    .get(path`/v1/campaigns/locate/${first}/${second}`)
    .catch(serverMessage('Unable to get campaigns by location'))
}

export function saveCampaignParticipant(campaign_participant: JsonObject) {
  return auth
    .post('/v1/campaigns/participant/create', { campaign_participant })
    .catch(serverMessage('Unable to save campaign participant'))
}

export function getPollsByCampaignId(campaign_id: Id) {
  return auth
    .get(path`/v1/polls/campaign/${campaign_id}`)
    .catch(serverMessage('Unable to get polls'))
}

/**
 * Asks for the poll campaign itself, whereas `getPollsByCampaignId` asks for the polls that belong
 * to a campaign.
 */
export function getPollCampaignById(campaign_id: Id) {
  return auth
    .get(path`/v1/polls/campaigns/campaign/${campaign_id}`)
    .catch(serverMessage('Unable to get poll campaign'))
}

/**
 * Reads `/v2/pm/active`, without the `flash` segment that `getActiveFlashMarkets` has in its path,
 * so the two aren't interchangeable.
 */
export function getFlashMarkets() {
  return auth.get('/v2/pm/active').catch(serverMessage('Unable to get flash markets'))
}

export function getActiveFlashMarkets() {
  return auth.get('/v2/pm/flash/active').catch(serverMessage('Unable to get active flash markets'))
}
