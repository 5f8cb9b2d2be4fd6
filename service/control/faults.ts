import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyReply, FastifyRequest } from 'fastify'

type Fault = {
  /** The player whose requests are affected. Without it, everybody's are. */
  player_id?: string
  method?: string
  /** Affects all requests whose path begins with this. */
  path: string
  status?: number
  body?: unknown
  delay_ms: number
  /**
   * `true` closes the connection before the request is processed, "answer" afterwards, so
   * that only the response is lost.
   */
  drop: boolean | 'answer'
  /** Processes the request normally, then replaces the response with `status` and `body`. */
  works: boolean
  /** How many more requests are affected. */
  times: number
}

/** Makes requests fail on purpose, so that tests see how the app copes. */
export class Faults {
  private faults: Fault[] = []
  /** Faults that apply only after the request has been processed, when its response is sent. */
  private responseFaults = new WeakMap<FastifyRequest, Fault>()

  add(fault: Fault) {
    this.faults.push(fault)
  }

  /** Removes the faults of one player, or all faults. */
  clear(player_id?: string) {
    this.faults = this.faults.filter(fault => player_id && fault.player_id !== player_id)
  }

  async applyBefore(request: FastifyRequest, reply: FastifyReply, player_id: string | undefined) {
    const fault = this.faults.find(
      ({ times, path, method = request.method, player_id: whose = player_id }) =>
        times > 0 &&
        request.url.startsWith(path) &&
        method.toUpperCase() === request.method &&
        whose === player_id,
    )
    if (!fault) return
    fault.times -= 1
    if (fault.delay_ms > 0) await sleep(fault.delay_ms)
    if (fault.drop === 'answer' || fault.works) {
      this.responseFaults.set(request, fault)
    } else if (fault.drop) {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (fault.status) {
      await reply.code(fault.status).type('application/json').send(responseBody(fault))
    }
  }

  /** Drops or replaces the response of a request that has been processed. */
  applyToResponse(request: FastifyRequest, reply: FastifyReply, answer: unknown): unknown {
    const fault = this.responseFaults.get(request)
    if (fault?.drop === 'answer') request.raw.socket.destroy()
    if (!fault?.works) return answer
    reply.code(fault.status ?? reply.statusCode).removeHeader('content-length')
    return responseBody(fault)
  }
}

/** Serialized here, because Fastify would send null as an empty body. */
function responseBody({ body = { message: 'This call was made to fail.' } }: Fault): string {
  return JSON.stringify(body)
}
