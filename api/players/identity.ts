import { serverMessage } from '../transport/failures'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Details, Id } from '../transport/wire'

const auth = service('AUTH_SVC_API')

export function manualVouchPlayer(request: Details) {
  return auth
    .post('/v1/players/vouch/manual', request)
    .catch(serverMessage('Unable to vouch player'))
}

export function reverifyVouchPlayer(request: Details) {
  return auth
    .post('/v1/players/vouch/reverify', request)
    .catch(serverMessage('Unable to request re-verification'))
}

export function failVouchPlayer(request: Details) {
  return auth.post('/v1/players/vouch/fail', request).catch(serverMessage('Unable to fail vouch'))
}

export function resetVouchPlayer(request: Details) {
  return auth
    .post('/v1/players/vouch/reset', request)
    .catch(serverMessage('Unable to reset vouch status'))
}

export function getDiscordPlayer() {
  return auth
    .get('/v1/players/discord/me')
    .catch(serverMessage('Unable to get your discord player'))
}

export function getDiscordPlayerById(id: Id) {
  return auth
    .get(path`/v1/players/discord/id/${id}`)
    .catch(serverMessage('Unable to get your discord player'))
}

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

export function validateDiscord(request: Details) {
  return auth
    .post('/v1/players/discord/validate', request)
    .catch(serverMessage('Unable to start your connection'))
}

export function refreshDiscordToken(id: Id) {
  return auth
    .post(path`/v1/players/discord/refresh/${id}`)
    .catch(serverMessage('Unable to refresh token'))
}
