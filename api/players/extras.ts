/** Favorites, charities, premium items, alerts, app versions and help texts. */
import { serverMessage } from '../transport/errorHandlers'
import { omitEmpty } from '../transport/omitEmpty'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

/**
 * The calls below use the untyped `get` and `post`, so no response shape is declared for their
 * callers.
 */
const auth = service('AUTH_SVC_API')

/**
 * The request is the whole body, without a wrapper key, unlike the donation in `donate`.
 * `removeFavorite` takes its request the same way.
 */
export function saveFavorite(request: JsonObject) {
  return auth
    .post('/v1/players/favorites/favorite/save', request)
    .catch(serverMessage('Unable to save player favorite'))
}

export function removeFavorite(request: JsonObject) {
  return auth
    .post('/v1/players/favorites/favorite/remove', request)
    .catch(serverMessage('Unable to save player favorite'))
}

/**
 * `offset` stays outside `omitEmpty`, so the first page sends 0 whatever that helper drops. For
 * example, ('team', 20) asks for offset 20 with `favorite_type` "team".
 */
export function getPlayerFavorites(favorite_type?: string, offset = 0) {
  return auth
    .get('/v1/players/favorites/me', { offset, ...omitEmpty({ favorite_type }) })
    .catch(serverMessage('Unable to get your favorites'))
}

/**
 * The status is fixed, so callers can't ask for charities in another state.
 */
export function getCharities() {
  return auth
    .get('/v1/charities/all', { status: 'active' })
    .catch(serverMessage('Unable to get charities'))
}

export function donate(charity_donation: JsonObject) {
  return auth
    .post('/v1/charities/charity/donate', { charity_donation })
    .catch(serverMessage('Unable to donate'))
}

export function getPremiumItems() {
  return auth.get('/v1/players/premium/items').catch(serverMessage('Unable to get premium items'))
}

/**
 * Both values go into the body. `type` is a plain string, so the compiler accepts any text.
 */
export function purchasePremiumItem(premium_item_id: Id, type: string) {
  return auth
    .post('/v1/players/premium/item/purchase', { premium_item_id, type })
    .catch(serverMessage('Unable to purchase item'))
}

export function getAlerts() {
  return auth.get('/v1/alerts/active').catch(serverMessage('Unable to get alerts'))
}

/**
 * `source` becomes the last path segment, not a query parameter.
 */
export function getAppVersion(source: string) {
  return auth
    .get(path`/v1/versions/source/${source}`)
    .catch(serverMessage('Unable to get app version'))
}

export function getHelpById(native_id: Id) {
  return auth
    .get(path`/v1/help/prompts/native_id/${native_id}`)
    .catch(serverMessage('Unable to get help'))
}
