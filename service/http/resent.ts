import type { FastifyInstance, FastifyRequest } from 'fastify'

/** No player does the same thing twice within this time. */
const RESENT_WITHIN_MS = 500

/**
 * Browsers and phones send a request again by themselves when their connection breaks before the
 * answer comes. What it asked for is done by then, and must not be done twice: the same answer goes
 * out again. `matters` leaves out calls that do no harm twice, so that a player can undo and redo them
 * as fast as fingers go. "unless answered" is for calls that players do make twice in a moment: once
 * the answer has gone out, the next is a call of its own.
 */
export function answerResent(
  app: FastifyInstance,
  matters: (request: FastifyRequest) => boolean | 'unless answered' = () => true,
) {
  const answers = new Map<string, unknown>()

  app.addHook('preHandler', async (request, reply) => {
    const answer = answers.get(nameOf(request))
    if (answer) return reply.send(answer)
  })

  app.addHook('preSerialization', async (request, reply, answer) => {
    const isDone = request.method === 'POST' && reply.statusCode === 200 && !isRefused(answer)
    if (isDone && matters(request)) {
      const name = nameOf(request)
      answers.set(name, answer)
      setTimeout(() => answers.delete(name), RESENT_WITHIN_MS).unref()
    }
    return answer
  })

  // A connection that broke on the way never comes here.
  app.addHook('onResponse', async request => {
    if (matters(request) === 'unless answered') answers.delete(nameOf(request))
  })
}

function nameOf({ method, url, headers, body }: FastifyRequest): string {
  return JSON.stringify([method, url, headers.authorization, headers.sessionid, body])
}

/** What was refused may be tried again at once. */
function isRefused(answer: unknown): boolean {
  const isOrder = typeof answer === 'object' && answer !== null && 'placement_status' in answer
  return isOrder && answer.placement_status === 'failed'
}
