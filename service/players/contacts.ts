import { createHash } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { maySee } from './sight'
import { type Player, playersIn } from './state'

/**
 * The players among somebody's contacts. Only digests arrive, of numbers with their country code and
 * of addresses in small letters, and none is kept.
 */
export function matchContacts(world: World, me: Player, digests: string[]) {
  const wanted = new Set(digests.map(digest => digest.toLowerCase()))
  return [...playersIn(world).byId.values()]
    .filter(player => player !== me && maySee(me, player, 'profile'))
    .filter(({ phone, email, verified }) => {
      const known = [phone && `1${phone}`, verified && email.toLowerCase()]
      return known.some(value => value && wanted.has(digestOf(value)))
    })
    .map(({ player_id, username, first_name, last_name }) => ({
      player_id,
      username,
      first_name,
      last_name,
    }))
}

function digestOf(value: string): string {
  return createHash('sha256').update(value).digest('hex')
}
