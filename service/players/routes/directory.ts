/*
 * Looks up players and visitors in the world's player state. The bulk, search and contact calls
 * need a signed-in player, the check for a free value takes an optional one, and the visitor calls
 * take none. The bulk and search calls pass players through publicProfile before answering, so the
 * stored records themselves aren't sent.
 */
import { fields, Id, List, Offset, OneOf, Optional, type Routes, Text } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import { ATTRIBUTES, findPlayer, isFree } from '../accounts'
import { matchContacts } from '../contacts'
import { publicProfile } from '../profiles'
import { optionalPlayer, requirePlayer } from '../signIn/sessions'
import { playersIn } from '../state'
import { usernameSearch } from '../usernameSearch'
import { maySee } from '../visibility'

const PAGE = 20
const MAX_CONTACTS = 10_000

const WANTED = fields({ attribute: OneOf(...ATTRIBUTES), attribute_value: Text() })
const SEARCH = fields({ search_value: Text(100), offset: Optional(Offset) })
const CONTACTS = fields({
  phone_hashes: List(Text(), MAX_CONTACTS),
  email_hashes: List(Text(), MAX_CONTACTS),
})
const VISITOR = fields({
  distinct_id: Id,
  session_id: Id,
  referral_code: Optional(Text(100)),
  href: Optional(Text()),
})

/** Registers the endpoints that find other players, or check whether a name is still free. */
export function directoryRoutes(app: Routes, world: World) {
  app.post('/v1/players/player/attribute/valid', { schema: { body: WANTED } }, async request => {
    const { attribute, attribute_value } = request.body
    // The player is optional, so the check also answers a request that carries no session.
    return { valid: isFree(world, attribute, attribute_value, optionalPlayer(world, request)) }
  })

  app.post(
    '/v1/players/bulk/get',
    { schema: { body: fields({ player_ids: List(Id) }) } },
    async request => {
      requirePlayer(world, request)
      const { byId } = playersIn(world)
      // An unknown id yields an empty array, which flatMap drops. For a, x, b with x unknown, the
      // answer holds a and b in the order asked; a repeated id gives a repeated profile.
      const players = request.body.player_ids.flatMap(player_id => byId.get(player_id) ?? [])
      return { players: players.map(publicProfile) }
    },
  )

  app.post('/v1/players/player/search/value', { schema: { body: SEARCH } }, async request => {
    const me = requirePlayer(world, request)
    const { search_value, offset = 0 } = request.body
    const { matches, isWhole, exactMatchFirst } = usernameSearch(search_value)
    const found = [...playersIn(world).byId.values()].filter(player => {
      // A player whom the searching player has blocked is found by the whole username only. Unblocking
      // is done on that player's page.
      if (me.blocked.has(player.player_id)) return isWhole(player)
      // Searching players don't find themselves, nor anyone whose profile maySee withholds from
      // them.
      return player !== me && maySee(me, player, 'profile') && matches(player)
    })
    // Must sort before the page is cut, or an exact match could end up on a later page. An offset
    // of 20 then returns the 21st to the 40th match.
    found.sort(exactMatchFirst)
    return { players: found.slice(offset, offset + PAGE).map(publicProfile) }
  })

  app.post(
    '/v1/players/player/search/username',
    { schema: { body: fields({ username: Text(100) }) } },
    async request => {
      const me = requirePlayer(world, request)
      const found = findPlayer(world, 'username', request.body.username)
      // A player who may not be seen gives the same empty list as a username that nobody has, so
      // the answer doesn't reveal which it was.
      return { players: found && maySee(me, found, 'profile') ? [publicProfile(found)] : [] }
    },
  )

  app.post('/v2/contacts/match', { schema: { body: CONTACTS } }, async request => {
    const me = requirePlayer(world, request)
    const { phone_hashes, email_hashes } = request.body
    return { matches: matchContacts(world, me, [...phone_hashes, ...email_hashes]) }
  })

  // Stores an install that has no account yet, and what brought the visitor here.
  app.post('/v1/players/initial/create', { schema: { body: VISITOR } }, async request => {
    // The nulls come before the spread, so a referral code or href that wasn't sent is stored as
    // null and a given one replaces it.
    const visitor = {
      referral_code: null,
      href: null,
      ...request.body,
      create_datetime: world.clock.iso(),
    }
    // Keyed by distinct_id: a second call with the same id replaces the earlier record, including
    // its creation time.
    playersIn(world).visitors.set(visitor.distinct_id, visitor)
    return { initial_player: visitor }
  })

  app.get(
    '/v1/players/initial',
    { schema: { querystring: fields({ distinct_id: Optional(Id) }) } },
    async request => {
      const { distinct_id = '' } = request.query
      return { initial_player: playersIn(world).visitors.get(distinct_id) ?? null }
    },
  )
}
