/*
 * Wraps the auth service's endpoints for vouching players and for linking a Discord account. Each
 * function sends one request and attaches a `serverMessage` handler. The vouch calls pass on the
 * caller's body unchanged, while most Discord calls send no body. No progress of a connection is
 * kept here, so the caller has to keep track of it.
 */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export function manualVouchPlayer(request: JsonObject) {
  return auth
    .post('/v1/players/vouch/manual', request)
    .catch(serverMessage('Unable to vouch player'))
}

export function reverifyVouchPlayer(request: JsonObject) {
  return auth
    .post('/v1/players/vouch/reverify', request)
    .catch(serverMessage('Unable to request re-verification'))
}

export function failVouchPlayer(request: JsonObject) {
  return auth.post('/v1/players/vouch/fail', request).catch(serverMessage('Unable to fail vouch'))
}

export function resetVouchPlayer(request: JsonObject) {
  return auth
    .post('/v1/players/vouch/reset', request)
    .catch(serverMessage('Unable to reset vouch status'))
}

export function getDiscordPlayer() {
  return auth
    .get('/v1/players/discord/me')
    .catch(serverMessage('Unable to get your discord player'))
}

/**
 * Takes an id as a path segment, whereas `getDiscordPlayer` reads the signed-in player's own
 * record through `me`.
 */
export function getDiscordPlayerById(id: Id) {
  return auth
    .get(path`/v1/players/discord/id/${id}`)
    .catch(serverMessage('Unable to get your discord player'))
}

/**
 * Starts the link; `confirmDiscord` is a separate request that the caller has to make afterwards.
 */
export function connectDiscord() {
  return auth
    .post('/v1/players/discord/connect')
    .catch(serverMessage('Unable to start your connection'))
}

export function confirmDiscord() {
  return auth
    .post('/v1/players/discord/confirm')
    .catch(serverMessage('Unable to start your connection'))
}

export function disconnectDiscord() {
  return auth
    .post('/v1/players/discord/disconnect')
    .catch(serverMessage('Unable to start your connection'))
}

export function validateDiscord(request: JsonObject) {
  return auth
    .post('/v1/players/discord/validate', request)
    .catch(serverMessage('Unable to start your connection'))
}

/**
 * The id travels in the path and the post has no body.
 */
export function refreshDiscordToken(id: Id) {
  return auth
    .post(path`/v1/players/discord/refresh/${id}`)
    .catch(serverMessage('Unable to refresh token'))
}
