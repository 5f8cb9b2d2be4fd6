import {
  asInput,
  choice,
  id,
  list,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { ATTRIBUTES, findPlayer, isFree } from '../accounts'
import { areApart } from '../blocks'
import { matchContacts } from '../contacts'
import { publicProfile } from '../profiles'
import { optionalPlayer, signedIn } from '../sessions'
import { playersIn } from '../state'

const PAGE = 20

/** Finding other players, and whether a name is still free. */
export function directoryRoutes(app: FastifyInstance, world: World) {
  app.post('/v1/players/player/attribute/valid', async request => {
    const body = asInput(request.body)
    const attribute = choice(body, 'attribute', ATTRIBUTES)
    const player = optionalPlayer(world, request)
    return { valid: isFree(world, attribute, text(body, 'attribute_value'), player) }
  })

  app.post('/v1/players/bulk/get', async request => {
    signedIn(world, request)
    const wanted = list(asInput(request.body), 'player_ids').map(String)
    const players = wanted.flatMap(player_id => playersIn(world).byId.get(player_id) ?? [])
    return { players: players.map(publicProfile) }
  })

  app.post('/v1/players/player/search/value', async request => {
    const me = signedIn(world, request)
    const body = asInput(request.body)
    const wanted = text(body, 'search_value', 100).replace(/^@/, '').toLowerCase()
    const offset = Math.max(0, optionalNumber(body, 'offset') ?? 0)
    const found = [...playersIn(world).byId.values()].filter(player => {
      const { username, first_name, last_name } = player
      const names = [username, `${first_name} ${last_name}`, last_name]
      return (
        player !== me &&
        !areApart(player, me) &&
        names.some(name => name.toLowerCase().startsWith(wanted))
      )
    })
    return { players: found.slice(offset, offset + PAGE).map(publicProfile) }
  })

  app.post('/v1/players/player/search/username', async request => {
    const me = signedIn(world, request)
    const found = findPlayer(world, 'username', text(asInput(request.body), 'username', 100))
    return { players: found && !areApart(found, me) ? [publicProfile(found)] : [] }
  })

  app.post('/v2/contacts/match', async request => {
    const me = signedIn(world, request)
    const body = asInput(request.body)
    const digests = [...list(body, 'phone_hashes', 10_000), ...list(body, 'email_hashes', 10_000)]
    return { matches: matchContacts(world, me, digests.map(String)) }
  })

  /** An install that has no account yet, and what brought it here. */
  app.post('/v1/players/initial/create', async request => {
    const body = asInput(request.body)
    const visitor = {
      distinct_id: id(body, 'distinct_id'),
      session_id: id(body, 'session_id'),
      referral_code: optionalText(body, 'referral_code', 100) ?? null,
      href: optionalText(body, 'href') ?? null,
      create_datetime: world.clock.iso(),
    }
    playersIn(world).visitors.set(visitor.distinct_id, visitor)
    return { initial_player: visitor }
  })

  app.get('/v1/players/initial', async request => {
    const distinct_id = optionalText(asInput(request.query), 'distinct_id', 200) ?? ''
    return { initial_player: playersIn(world).visitors.get(distinct_id) ?? null }
  })
}
