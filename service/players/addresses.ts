/*
 * Keeps addresses in the array on the player. With adding and deleting done here, a non-empty list
 * has one default address, because the first one added becomes it.
 */
import { Refusal, type World } from '@quorvex/service/world'
import type { Address, Player } from './state'

export type NewAddress = Pick<
  Address,
  'name' | 'street' | 'city' | 'state' | 'zip' | 'country' | 'type'
>

export function addAddress(world: World, player: Player, address: NewAddress): Address {
  if (!/^[A-Za-z]{2}$/.test(address.state))
    throw new Refusal(422, 'A state is written with two letters.')
  const now = world.clock.iso()
  // The upper-cased codes have to follow the spread, or "ny" would be stored as typed.
  const added: Address = {
    player_address_id: world.newId(),
    player_id: player.player_id,
    ...address,
    state: address.state.toUpperCase(),
    country: address.country.toUpperCase(),
    status: 'active',
    default_address: player.addresses.length === 0,
    create_datetime: now,
    last_update_datetime: now,
  }
  player.addresses.push(added)
  return added
}

export function findAddress(player: Player, id: string): Address {
  const found = player.addresses.find(({ player_address_id }) => player_address_id === id)
  if (!found) throw new Refusal(404, 'That address is gone.')
  return found
}

export function deleteAddress(player: Player, id: string) {
  const removed = findAddress(player, id)
  player.addresses = player.addresses.filter(address => address !== removed)
  // Entries stay in the order of adding, so the oldest one left inherits the default.
  const [next] = player.addresses
  if (removed.default_address && next) next.default_address = true
}
