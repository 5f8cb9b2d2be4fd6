/*
 * Lets a test watch and disturb the socket: it reads the recorded frames, drops connections or
 * switches their mode, and sends frames of its own. Frames for one player or room go through the
 * world's outbox, while a frame for everybody goes straight to the hub.
 */
import {
  Anything,
  fields,
  Id,
  OneOf,
  Optional,
  RecordOf,
  type Routes,
  Text,
} from '@quorvex/service/http'
import type { Hub } from '@quorvex/service/realtime'
import { type Frame, Refusal, type Room, type World } from '@quorvex/service/world'
import { SINCE } from './calls'
import type { Journal } from './journal'

export type RecordedFrame = { player_id: string | undefined; frame: object }

const SOCKET_ACTION = fields({
  action: OneOf('drop', 'mute', 'refuse', 'normal'),
  player_id: Optional(Id),
})
const PUSH = fields({
  player_id: Optional(Id),
  room: Optional(Text()),
  frame: RecordOf(Anything),
})

export function socketRoutes(app: Routes, world: World, hub: Hub, frames: Journal<RecordedFrame>) {
  // The journal numbers its entries from 1, so 0 returns all that it still keeps.
  app.get('/frames', { schema: { querystring: SINCE } }, async request =>
    frames.since(request.query.since ?? 0),
  )

  app.post('/socket', { schema: { body: SOCKET_ACTION } }, async request => {
    const { action, player_id } = request.body
    if (action === 'drop') hub.drop(player_id)
    else hub.setMode(action, player_id)
    return {}
  })

  /** Sends a frame to a player, to a room or, without either, to every connection. */
  app.post('/push', { schema: { body: PUSH } }, async request => {
    const { player_id: player, room } = request.body
    const { type } = request.body.frame
    if (typeof type !== 'string') throw new Refusal(400, '"type" is required')
    // The schema accepts a frame with any content, so `type` is checked above. Setting it again
    // here gives the compiler the checked string.
    const frame: Frame = { ...request.body.frame, type }
    // If both a player and a room are given, the player wins and the room is ignored.
    if (player) world.outbox.send({ player, frame })
    else if (room) world.outbox.send({ room: roomOf(room), frame })
    else hub.sendToAll(frame)
    return {}
  })
}

function roomOf(name: string): Room {
  // The key is everything after the first colon and may contain colons itself: "board:a:b" has the
  // key "a:b". Without a match, `kind` is undefined and the request is refused below.
  const [, kind, key] = /^(contest|board|orderbook):(.+)$/.exec(name) ?? []
  if (kind === 'contest' || kind === 'board' || kind === 'orderbook') return `${kind}:${key ?? ''}`
  throw new Refusal(400, 'A room is "contest:", "board:" or "orderbook:" and its key.')
}
