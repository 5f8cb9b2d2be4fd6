import { setTimeout as sleep } from 'node:timers/promises'
import type { FastifyReply, FastifyRequest } from 'fastify'

type Fault = {
  /** Whose calls; everybody's when absent. */
  player_id?: string
  method?: string
  /** What the path of the call begins with. */
  path: string
  status?: number
  body?: unknown
  delay_ms: number
  /** Cuts the connection before the call is heard, or with "answer" after its work is done. */
  drop: boolean | 'answer'
  /** The call is heard and its work done, before `status` and `body` take the place of its answer. */
  works: boolean
  /** How many calls it still meets. */
  times: number
}

/** Calls that fail on purpose. */
export class Faults {
  private waiting: Fault[] = []
  /** What befalls the answers to calls that are heard. */
  private awaited = new WeakMap<FastifyRequest, Fault>()

  add(fault: Fault) {
    this.waiting.push(fault)
  }

  /** Of one player, or all. */
  clear(player_id?: string) {
    this.waiting = this.waiting.filter(fault => player_id && fault.player_id !== player_id)
  }

  async meet(request: FastifyRequest, reply: FastifyReply, player_id: string | undefined) {
    const fault = this.waiting.find(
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
      this.awaited.set(request, fault)
    } else if (fault.drop) {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (fault.status) {
      await reply.code(fault.status).type('application/json').send(answerOf(fault))
    }
  }

  /** The work is done: its answer gets lost, or another one takes its place. */
  spoil(request: FastifyRequest, reply: FastifyReply, answer: unknown): unknown {
    const fault = this.awaited.get(request)
    if (fault?.drop === 'answer') request.raw.socket.destroy()
    if (!fault?.works) return answer
    reply.code(fault.status ?? reply.statusCode).removeHeader('content-length')
    return answerOf(fault)
  }
}

/** Written out here: sent as it is, null would be an empty answer. */
function answerOf({ body = { message: 'This call was made to fail.' } }: Fault): string {
  return JSON.stringify(body)
}
