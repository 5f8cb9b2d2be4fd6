/*
 * Exposes follows, profiles, blocks, reports, suggestions and network activity over HTTP. Handlers
 * resolve the player from the request and pass it to the social functions, except that
 * unfollowing, unblocking and reporting change the stored state right here. Where optionalPlayer
 * is used, the viewer may be undefined and the called function decides what such a viewer sees.
 */
import { Flag, fields, Id, List, Numeric, Optional, type Routes, Text } from '@quorvex/service/http'
import { optionalPlayer, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { acquaintances } from '../acquaintances'
import { followedTradersByContest, hiddenOrdersAmong, hideOrder } from '../activity'
import { block, follow, followList, profileOf, suggestions } from '../people'
import { socialIn } from '../state'
import { AnchorType, PAGE_QUERY } from './schemas'

const PLAYER = fields({ player_id: Id })
const MAX_PEOPLE = 50

export function peopleRoutes(app: Routes, world: World) {
  app.put('/graph/follow/:player_id', { schema: { params: PLAYER } }, async request => {
    follow(world, requirePlayer(world, request), request.params.player_id)
    return {}
  })

  app.delete('/graph/follow/:player_id', { schema: { params: PLAYER } }, async request => {
    // Deletes straight from the player's own map without looking up the other player. It therefore
    // also works for somebody who is no longer visible, and an id that is not followed changes
    // nothing.
    requirePlayer(world, request).follows.delete(request.params.player_id)
    return {}
  })

  // "as const" keeps the two literal types, which followList needs for its direction; plain
  // strings would not compile.
  for (const which of ['followers', 'following'] as const) {
    const schema = { params: PLAYER, querystring: PAGE_QUERY }
    app.get(`/graph/:player_id/${which}`, { schema }, async request => {
      const viewer = optionalPlayer(world, request)
      return followList(world, viewer, request.params.player_id, which, request.query.cursor)
    })
  }

  app.get('/profiles/:player_id', { schema: { params: PLAYER } }, async request => ({
    profile: profileOf(world, optionalPlayer(world, request), request.params.player_id),
  }))

  app.put('/blocks/:player_id', { schema: { params: PLAYER } }, async request => {
    block(world, requirePlayer(world, request), request.params.player_id)
    return {}
  })

  app.delete('/blocks/:player_id', { schema: { params: PLAYER } }, async request => {
    // Lifts only this player's own block. The follows that block() removed in both directions stay
    // removed, and a block set by the other player remains.
    requirePlayer(world, request).blocked.delete(request.params.player_id)
    return {}
  })

  const report = fields({ target_type: Text(50), target_id: Id, reason: Text(200) })
  app.post('/reports', { schema: { body: report } }, async request => {
    const { player_id } = requirePlayer(world, request)
    socialIn(world).reports.push({ by: player_id, ...request.body })
    return {}
  })

  const asked = fields({ limit: Optional(Numeric) })
  // Without a limit, ten players are asked for.
  app.get('/suggestions', { schema: { querystring: asked } }, async request =>
    suggestions(world, requirePlayer(world, request), clampLimit(request.query.limit ?? 10)),
  )

  const search = fields({
    q: Optional(Text(100)),
    exclude_group_id: Optional(Id),
    limit: Optional(Numeric),
  })
  app.get('/people/suggest', { schema: { querystring: search } }, async request => {
    // The limit is taken out of the query so that it can go back in clamped, while q and
    // exclude_group_id pass through as they are.
    const { limit = 20, ...rest } = request.query
    const me = requirePlayer(world, request)
    return { people: acquaintances(world, me, { ...rest, limit: clampLimit(limit) }) }
  })

  activityRoutes(app, world)
}

/** Registers the endpoints for what the player's network has traded, and for hiding the player's own trades. */
function activityRoutes(app: Routes, world: World) {
  const anchor = fields({ anchor_type: AnchorType, anchor_key: Text(200) })
  app.get('/network/anchor', { schema: { querystring: anchor } }, async request => {
    const { anchor_key } = request.query
    const actors =
      followedTradersByContest(world, requirePlayer(world, request)).get(anchor_key) ?? []
    // The total counts all the traders found, but the reply names at most three: with seven
    // traders, total is 7 and actors has three rows. A contest nobody traded gives 0 and an empty
    // list.
    const rows = [...actors].map(player_id => ({ player_id }))
    return { total: rows.length, actors: rows.slice(0, 3) }
  })

  const anchors = fields({ anchor_type: AnchorType, anchor_keys: List(Text(200)) })
  app.post('/network/summary', { schema: { body: anchors } }, async request => {
    // Computed once for the whole request, then read for each key.
    const actors = followedTradersByContest(world, requirePlayer(world, request))
    const summary = request.body.anchor_keys.flatMap(key => {
      const total = actors.get(key)?.size
      // Keys without traders are left out, so clients must read a missing key as zero. flatMap
      // removes one level of brackets; the inner pair has to survive for Object.fromEntries.
      return total ? [[key, { total }]] : []
    })
    return { summary: Object.fromEntries(summary) }
  })

  const hiding = fields({ order_id: Id, hidden: Flag })
  app.put('/activity/hidden', { schema: { body: hiding } }, async request => {
    hideOrder(world, requirePlayer(world, request), request.body.order_id, request.body.hidden)
    return {}
  })

  const orders = fields({ order_ids: List(Id) })
  app.post('/activity/hidden/check', { schema: { body: orders } }, async request => ({
    hidden: hiddenOrdersAmong(world, requirePlayer(world, request), request.body.order_ids),
  }))
}

/**
 * Rounds down first and then applies the bounds, so 0.5 becomes 0 and then 1, 25.9 becomes 25, and
 * 400 becomes 50.
 */
function clampLimit(limit: number): number {
  return Math.min(MAX_PEOPLE, Math.max(1, Math.floor(limit)))
}
