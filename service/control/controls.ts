import { mount } from '@quorvex/service/http'
import { callerOf } from '@quorvex/service/players'
import type { Hub } from '@quorvex/service/realtime'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { callRoutes, type RecordedCall } from './calls'
import { contestRoutes } from './contests'
import { Faults } from './faults'
import { gameRoutes } from './games'
import { Journal } from './journal'
import { paymentRoutes } from './payments'
import { playerRoutes } from './players'
import { type RecordedFrame, socketRoutes } from './socket'

const LOOPBACK = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/

/**
 * What tests and demonstrations hold in their hands besides the app's own calls. To be opened before
 * the back ends: it listens to what they are asked.
 */
export function openControls(app: FastifyInstance, world: World, hub: Hub) {
  const calls = new Journal<RecordedCall>()
  const frames = new Journal<RecordedFrame>()
  const faults = new Faults()

  hub.onFrame = (frame, player_id) => frames.add({ player_id, frame })

  // Before the input is read: tests want to see what the app sent.
  app.addHook('preValidation', async (request, reply) => {
    if (request.ws || request.url.startsWith('/control/')) return
    const player_id = callerOf(world, request)
    const { method, query, headers } = request
    // Thousands of calls are kept, but not thousands of photos.
    const body = request.url.startsWith('/images/') ? undefined : withoutCards(request.body)
    const path = request.url.split('?', 1)[0] ?? ''
    calls.add({ method, path, query, headers, body, player_id })
    await faults.meet(request, reply, player_id)
  })
  app.addHook('onSend', async (request, reply, answer) => faults.spoil(request, reply, answer))

  mount(app, '/control', scope => {
    scope.addHook('onRequest', async request => {
      if (!LOOPBACK.test(request.ip)) throw new Refusal(403, 'Only this machine may do that.')
      if (isFromPage(request)) throw new Refusal(403, 'No web page may do that.')
    })
    playerRoutes(scope, world)
    gameRoutes(scope, world)
    contestRoutes(scope, world)
    paymentRoutes(scope, world)
    callRoutes(scope, world, calls, faults)
    socketRoutes(scope, world, hub, frames)
  })
}

/**
 * Whether a browser sends this for a page. Any page that is open on this machine could, and would read
 * the players' tokens. Somebody who types the address is no page.
 */
function isFromPage({ headers }: FastifyRequest): boolean {
  const site = headers['sec-fetch-site'] ?? 'none'
  return headers.origin !== undefined || site !== 'none'
}

/** The number and the code of a card are kept nowhere, not even here. */
function withoutCards(body: unknown): unknown {
  if (typeof body !== 'object' || body === null) return body
  const isSecret = (key: string) => key === 'card_number' || key === 'cvv'
  return JSON.parse(
    JSON.stringify(body, (key, value) => (isSecret(key) && value ? 'not kept' : value)),
  )
}
