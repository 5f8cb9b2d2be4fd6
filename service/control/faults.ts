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
  /** How many calls it still meets. */
  times: number
}

/** Calls that fail on purpose. */
export class Faults {
  private waiting: Fault[] = []
  private answersToDrop = new WeakSet<FastifyRequest>()

  add(fault: Fault) {
    this.waiting.push(fault)
  }

  clear() {
    this.waiting = []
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
    if (fault.drop === 'answer') {
      this.answersToDrop.add(request)
    } else if (fault.drop) {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (fault.status) {
      const { body = { message: 'This call was made to fail.' } } = fault
      // Written out here: sent as it is, null would be an empty answer.
      await reply.code(fault.status).type('application/json').send(JSON.stringify(body))
    }
  }

  /** The work is done, and its answer gets lost. */
  loseAnswer(request: FastifyRequest) {
    if (this.answersToDrop.delete(request)) request.raw.socket.destroy()
  }
}
