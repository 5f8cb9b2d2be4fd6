import type { FastifyInstance } from 'fastify'
import { ANSWERS, PUSHES, type Shape } from './wire'

/** The back ends: what else runs here plays other hosts. */
const BACK_ENDS = /^\/(players|markets|events|competitions|payments|social)\//

/**
 * Makes the service say as little as any service may: nothing that isn't in `wire.ts`, nor what may be
 * left out there, and no empty lists. An answer that nobody reads is empty.
 */
export function saySparsely(app: FastifyInstance) {
  app.addHook('onSend', async (request, reply, body) => {
    const { method, url = '' } = request.routeOptions
    if (!BACK_ENDS.test(url) || typeof body !== 'string' || body === '') return body
    const shape = ANSWERS[`${method} ${url}`]
    if (reply.statusCode >= 400) return said(body, { ...shape, message: true })
    return shape ? said(body, shape) : ''
  })

  app.websocketServer.on('connection', socket => {
    const send = socket.send.bind(socket)
    socket.send = (text: unknown) => {
      const { type, ...push } = JSON.parse(String(text))
      const shape = PUSHES[type]
      if (shape) send(JSON.stringify({ type, ...(kept(push, shape) as object) }))
    }
  })
}

function said(body: string, shape: Shape): string {
  return JSON.stringify(kept(JSON.parse(body), shape))
}

function kept(value: unknown, shape: true | Shape): unknown {
  if (shape === true || typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(item => kept(item, shape))
  const fields = Object.entries(value).flatMap(([name, held]) => {
    const inner = shape[name] ?? shape['*']
    const isEmpty = held === null || (Array.isArray(held) && held.length === 0)
    // A key that is data says something even with null.
    if (inner === undefined || (isEmpty && !shape['*'])) return []
    return [[name, kept(held, inner)]]
  })
  return Object.fromEntries(fields)
}
