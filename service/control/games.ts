/*
 * Lets a test set up and steer games: open one, change its status and scores, keep trading going
 * at a given rate and buy on behalf of a chosen player. Each handler passes the fields that its
 * schema describes to the exchange. All state lives in the shared world, so a change made here
 * affects the same games and orders that the rest of the service works with.
 */
import { BUY_FIELDS, keepTrading, openGame, placeBuy, updateGame } from '@quorvex/service/exchange'
import {
  Flag,
  fields,
  Id,
  Numeric,
  OneOf,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'

const NEW_GAME = fields({
  league_id: Optional(Id),
  away: Optional(Text()),
  home: Optional(Text()),
  starts_in_minutes: Optional(Numeric),
})
const MOVE = fields({
  status: Optional(OneOf('live', 'final', 'postponed')),
  away_score: Optional(Numeric),
  home_score: Optional(Numeric),
  settle: Optional(Flag),
})
const TRADERS = fields({ changes_per_second: Numeric })
const ORDER = fields({ player_id: Id, ...BUY_FIELDS })

export function gameRoutes(app: Routes, world: World) {
  app.post('/games', { schema: { body: NEW_GAME } }, async ({ body }) => openGame(world, body))

  app.post('/games/:id', { schema: { params: fields({ id: Id }), body: MOVE } }, async request => {
    updateGame(world, request.params.id, request.body)
    return {}
  })

  app.post('/traders', { schema: { body: TRADERS } }, async request => {
    keepTrading(world, request.body.changes_per_second)
    return {}
  })

  app.post('/orders', { schema: { body: ORDER } }, async request => {
    // `player_id` says whose order it is and isn't one of its terms, so it is split off before the
    // rest goes to `placeBuy`.
    const { player_id, ...order } = request.body
    return placeBuy(world, playerById(world, player_id).player_id, order)
  })
}
