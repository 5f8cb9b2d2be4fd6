import { createHash } from 'node:crypto'
import type { World } from '@quorvex/service/world'
import { type Player, playersIn } from './state'
import { maySee } from './visibility'

/**
 * Returns the players among a player's contacts. The app sends only hashes, of phone numbers with their
 * country code and of e-mail addresses in lower case. The service doesn't store them.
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
