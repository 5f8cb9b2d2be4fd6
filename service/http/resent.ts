import { createHash } from 'node:crypto'
import type { Socket } from 'node:net'
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'

/** Browsers and phones send a call again at once, but on a poor line a new connection takes seconds. */
const RESENT_WITHIN_MS = 5_000

const READS = ['GET', 'HEAD', 'OPTIONS']

type Answer = { status: number; type: unknown; body: unknown }

/** A write whose answer nobody has heard yet. */
type Write = {
  name: string
  /**
   * Broken before the answer was out, it has lost it. The event that tells so may come after the repeat,
   * for which another connection stood open.
   */
  connection: Socket
  /** Nothing, when the call never got as far as to be answered. */
  answer: Promise<Answer | undefined>
  settle: (answer?: Answer) => void
  /** What this call repeats. */
  first?: Write
}

/**
 * Browsers and phones send a request again by themselves when their connection breaks before the
 * answer comes. What it asked for is done by then, or being done, and must not be done twice: the
 * repeat gets the first one's answer, whatever that is. Once an answer has gone out, the next call is
 * one of its own, however alike and however soon: players do write the same thing twice.
 */
export function answerResent(app: FastifyInstance) {
  const unheard = new Set<Write>()
  const writes = new WeakMap<FastifyRequest, Write>()

  // Before anything else gets to see the call, so that none is missed while it waits.
  app.addHook('preValidation', async (request, reply) => {
    if (READS.includes(request.method)) return
    const name = nameOf(request)
    const first = [...unheard].find(write => write.connection.destroyed && write.name === name)
    // Two calls that were lost side by side are repeated side by side.
    if (first) unheard.delete(first)
    const write = newWrite(name, request.raw.socket, first)
    writes.set(request, write)
    unheard.add(write)
    follow(write, request, reply)
  })

  app.addHook('preHandler', async (request, reply) => {
    const answer = await writes.get(request)?.first?.answer
    if (!answer) return
    if (answer.type) reply.header('content-type', answer.type)
    return reply.code(answer.status).send(answer.body)
  })

  app.addHook('onSend', async (request, reply, body) => {
    const type = reply.getHeader('content-type')
    writes.get(request)?.settle({ status: reply.statusCode, type, body })
  })

  function follow(write: Write, request: FastifyRequest, reply: FastifyReply) {
    // Also the end of an answer that ran into a broken connection.
    reply.raw.once('finish', () => {
      if (!request.raw.socket.destroyed) unheard.delete(write)
    })
    reply.raw.once('close', () => {
      if (!unheard.has(write)) return
      // Taken out of our hands without an answer: there will be none.
      if (reply.sent) write.settle()
      setTimeout(() => unheard.delete(write), RESENT_WITHIN_MS).unref()
    })
  }
}

function newWrite(name: string, connection: Socket, first?: Write): Write {
  let settle: Write['settle'] = () => {}
  const answer = new Promise<Answer | undefined>(resolve => {
    settle = resolve
  })
  return { name, connection, answer, settle, first }
}

/** The same for calls that are alike to the letter. A photo in one makes the name no longer. */
function nameOf({ method, url, headers, body }: FastifyRequest): string {
  const { authorization, distinctid, sessionid } = headers
  const told = JSON.stringify([method, url, authorization, distinctid, sessionid, body])
  return createHash('sha256').update(told).digest('base64')
}
