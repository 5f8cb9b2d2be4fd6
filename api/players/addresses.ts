/*
 * Lists, reads, creates and deletes player addresses through the auth service, one request per
 * function. Reading puts the address id into the path, while deleting sends it in the body.
 */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'

const auth = service('AUTH_SVC_API')

export type PlayerAddress = {
  player_address_id: string
  player_id: string
  name?: string
  street: string
  city: string
  /** Two capital letters. */
  state: string
  zip: string
  country: string
  /** "billing" for the address of a payment method. */
  type: string
  /** "active" or missing while the address can be used. */
  status?: string
  default_address?: boolean
  create_datetime: string
  last_update_datetime: string
}

/**
 * The list can come under either key, and both are optional, so read `player_addresses ??
 * addresses ?? []`. Check `status` too before offering an address for use.
 */
export function getMyAddresses() {
  return auth
    .getAs<{ player_addresses?: PlayerAddress[]; addresses?: PlayerAddress[] }>(
      '/v1/players/addresses/me',
    )
    .catch(serverMessage('Unable to get addresses'))
}

export function getAddressById(player_address_id: string) {
  return auth
    .getAs<{ player_address: PlayerAddress }>(
      path`/v1/players/addresses/address/${player_address_id}`,
    )
    .catch(serverMessage('Unable to get address'))
}

/**
 * The parameter is a full `PlayerAddress`, with its id and both datetimes. The returned address is
 * optional, so check it before use.
 */
export function createAddress(player_address: PlayerAddress) {
  return auth
    .postAs<{ player_address?: PlayerAddress }>('/v1/players/addresses/address/create', {
      player_address,
    })
    .catch(serverMessage('Unable to create address'))
}

export function deleteAddress(player_address_id: string) {
  return auth
    .post('/v1/players/addresses/address/delete', { player_address_id })
    .catch(serverMessage('Unable to delete address'))
}
