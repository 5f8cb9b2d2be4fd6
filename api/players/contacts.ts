import { serverMessage } from '../transport/failures'
import { service } from '../transport/service'
import type { Details, Id } from '../transport/wire'

const auth = service('AUTH_SVC_API')

/** A player whose number or address is among the digests sent. */
export type ContactMatch = {
  player_id: Id
  username?: string
  first_name?: string
  last_name?: string
}

/** Takes SHA-256 digests: the numbers and addresses themselves stay on the device. */
export function matchContactsV2(phone_hashes: string[], email_hashes: string[]) {
  return auth
    .postAs<{ matches?: ContactMatch[] }>('/v2/contacts/match', { phone_hashes, email_hashes })
    .catch(serverMessage('Unable to match contacts'))
}

export function compareContacts(player_contacts: Details[]) {
  return auth
    .post('/v1/players/contacts/compare', { player_contacts })
    .catch(serverMessage('Unable to compare contacts'))
}
