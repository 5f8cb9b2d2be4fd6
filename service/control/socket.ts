import { asInput, choice, type Input, optionalText, text } from '@quorvex/service/http'
import type { Hub } from '@quorvex/service/realtime'
import { type Frame, Refusal, type Room, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { sinceOf } from './calls'
import type { Journal } from './journal'

export type RecordedFrame = { player_id: string | undefined; frame: Input }

export function socketRoutes(
  app: FastifyInstance,
  world: World,
  hub: Hub,
  frames: Journal<RecordedFrame>,
) {
  app.get('/frames', async request => frames.since(sinceOf(request.query)))

  app.post('/socket', async request => {
    const body = asInput(request.body)
    const action = choice(body, 'action', ['drop', 'mute', 'refuse', 'normal'])
    const player_id = optionalText(body, 'player_id')
    if (action === 'drop') hub.drop(player_id)
    else hub.behave(action, player_id)
    return {}
  })

  /** To a player, to a room, or to everybody. */
  app.post('/push', async request => {
    const body = asInput(request.body)
    const fields = asInput(body.frame)
    const frame: Frame = { ...fields, type: text(fields, 'type') }
    const player = optionalText(body, 'player_id')
    const room = optionalText(body, 'room')
    if (player) world.outbox.send({ player, frame })
    else if (room) world.outbox.send({ room: roomOf(room), frame })
    else hub.sendToAll(frame)
    return {}
  })
}

function roomOf(name: string): Room {
  const [, kind, key] = /^(contest|board|orderbook):(.+)$/.exec(name) ?? []
  if (kind === 'contest' || kind === 'board' || kind === 'orderbook') return `${kind}:${key ?? ''}`
  throw new Refusal(400, 'A room is "contest:", "board:" or "orderbook:" and its key.')
}
