import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const auth = service('AUTH_SVC_API')

/** A player whose phone number or e-mail address matches one of the hashes. */
export type ContactMatch = {
  player_id: Id
  username?: string
  first_name?: string
  last_name?: string
}

/**
 * Takes SHA-256 hashes, so that the phone numbers and e-mail addresses of the contacts never leave the
 * device.
 */
export function matchContactsV2(phone_hashes: string[], email_hashes: string[]) {
  return auth
    .postAs<{ matches?: ContactMatch[] }>('/v2/contacts/match', { phone_hashes, email_hashes })
    .catch(serverMessage('Unable to match contacts'))
}

export function compareContacts(player_contacts: JsonObject[]) {
  return auth
    .post('/v1/players/contacts/compare', { player_contacts })
    .catch(serverMessage('Unable to compare contacts'))
}
