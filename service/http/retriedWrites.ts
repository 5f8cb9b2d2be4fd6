import { createHash } from 'node:crypto'
import type { Socket } from 'node:net'
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'

/** How long to wait for a retry. Clients retry at once, but reconnecting takes seconds on a slow network. */
const RETRY_WINDOW_MS = 5_000

const READS = ['GET', 'HEAD', 'OPTIONS']

type SentResponse = { status: number; type: unknown; body: unknown }

/** A write request whose response hasn't reached the client yet. */
type PendingWrite = {
  name: string
  /**
   * If this socket is destroyed, the client never got the response. Check the socket itself: a retry on
   * another connection can arrive before the "close" event of this one.
   */
  connection: Socket
  /** Resolves to undefined if the request ended without a response. */
  response: Promise<SentResponse | undefined>
  settle: (response?: SentResponse) => void
  /** The original request, if this one is a retry. */
  first?: PendingWrite
}

/**
 * Keeps retried writes from being done twice. Browsers and phones resend a request by themselves when the
 * connection breaks before the response arrives. The first request may have been processed by then, so its
 * retry gets the same response instead of being processed again.
 *
 * Once the client has received a response, an identical request counts as a new one: players do write the
 * same comment or place the same order twice.
 */
export function repeatResponses(app: FastifyInstance) {
  const undelivered = new Set<PendingWrite>()
  const writes = new WeakMap<FastifyRequest, PendingWrite>()

  // This hook must run before all other `preValidation` hooks. They may delay a request, and its retry
  // could arrive before the request is recorded here.
  app.addHook('preValidation', async (request, reply) => {
    if (READS.includes(request.method)) return
    const name = keyOf(request)
    const first = [...undelivered].find(write => write.connection.destroyed && write.name === name)
    // Each lost request matches only one retry, because a client can lose and retry two identical requests.
    if (first) undelivered.delete(first)
    const write = newWrite(name, request.raw.socket, first)
    writes.set(request, write)
    undelivered.add(write)
    trackDelivery(write, request, reply)
  })

  app.addHook('preHandler', async (request, reply) => {
    const response = await writes.get(request)?.first?.response
    if (!response) return
    if (response.type) reply.header('content-type', response.type)
    return reply.code(response.status).send(response.body)
  })

  app.addHook('onSend', async (request, reply, body) => {
    const type = reply.getHeader('content-type')
    writes.get(request)?.settle({ status: reply.statusCode, type, body })
  })

  function trackDelivery(write: PendingWrite, request: FastifyRequest, reply: FastifyReply) {
    // "finish" is also emitted when the response was written to a broken connection, so check the socket.
    reply.raw.once('finish', () => {
      if (!request.raw.socket.destroyed) undelivered.delete(write)
    })
    reply.raw.once('close', () => {
      if (!undelivered.has(write)) return
      // A hijacked reply skips the `onSend` hook, so there is no response to repeat. Settle without one, so
      // that the retry is processed normally.
      if (reply.sent) write.settle()
      setTimeout(() => undelivered.delete(write), RETRY_WINDOW_MS).unref()
    })
  }
}

function newWrite(name: string, connection: Socket, first?: PendingWrite): PendingWrite {
  let settle: PendingWrite['settle'] = () => {}
  const response = new Promise<SentResponse | undefined>(resolve => {
    settle = resolve
  })
  return { name, connection, response, settle, first }
}

/** Returns the same key for identical requests. It is a hash, because a body may contain a photo. */
function keyOf({ method, url, headers, body }: FastifyRequest): string {
  const { authorization, distinctid, sessionid } = headers
  const identity = JSON.stringify([method, url, authorization, distinctid, sessionid, body])
  return createHash('sha256').update(identity).digest('base64')
}
