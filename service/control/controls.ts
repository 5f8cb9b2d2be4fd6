import { mount } from '@quorvex/service/http'
import { playerIdOfToken } from '@quorvex/service/players'
import type { Hub } from '@quorvex/service/realtime'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { callRoutes, type RecordedRequest } from './calls'
import { contestRoutes } from './contests'
import { Faults } from './faults'
import { gameRoutes } from './games'
import { Journal } from './journal'
import { paymentRoutes } from './payments'
import { playerRoutes } from './players'
import { type RecordedFrame, socketRoutes } from './socket'

const LOOPBACK = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/

/**
 * Adds the endpoints under `/control`, with which tests and demonstrations set up situations
 * and inspect what the app sent. Call it before registering the back ends: its hooks apply
 * only to routes that are added later.
 */
export function registerControls(app: FastifyInstance, world: World, hub: Hub) {
  const calls = new Journal<RecordedRequest>()
  const frames = new Journal<RecordedFrame>()
  const faults = new Faults()

  hub.onFrame = (frame, player_id) => frames.add({ player_id, frame })

  // Record requests before validation removes undeclared fields: tests check what the app really sent.
  app.addHook('preValidation', async (request, reply) => {
    if (request.ws || request.url.startsWith('/control/')) return
    const player_id = playerIdOfToken(world, request)
    const { method, query, headers } = request
    // The journal holds thousands of requests. With uploaded photos it would take too much memory.
    const body = request.url.startsWith('/images/') ? undefined : withoutCardNumbers(request.body)
    const path = request.url.split('?', 1)[0] ?? ''
    calls.add({ method, path, query, headers, body, player_id })
    await faults.applyBefore(request, reply, player_id)
  })
  app.addHook('onSend', async (request, reply, answer) =>
    faults.applyToResponse(request, reply, answer),
  )

  mount(app, '/control', scope => {
    scope.addHook('onRequest', async request => {
      if (!LOOPBACK.test(request.ip)) throw new Refusal(403, 'Only this machine may do that.')
      if (isFromWebPage(request)) throw new Refusal(403, 'No web page may do that.')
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
 * Whether a web page sent the request. Such requests are refused, because any page that is open in a browser
 * on this machine could read the players' tokens. Opening the URL from the address bar is allowed.
 */
function isFromWebPage({ headers }: FastifyRequest): boolean {
  const site = headers['sec-fetch-site'] ?? 'none'
  return headers.origin !== undefined || site !== 'none'
}

/** Removes card numbers and security codes, which must never be stored. */
function withoutCardNumbers(body: unknown): unknown {
  if (typeof body !== 'object' || body === null) return body
  const isSecret = (key: string) => key === 'card_number' || key === 'cvv'
  return JSON.parse(
    JSON.stringify(body, (key, value) => (isSecret(key) && value ? 'not kept' : value)),
  )
}
