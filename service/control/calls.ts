import { asInput, number, optionalNumber, optionalText, text } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import type { Faults } from './faults'
import type { Journal } from './journal'

export type RecordedCall = {
  method: string
  path: string
  query: unknown
  headers: unknown
  body: unknown
  player_id: string | undefined
}

/** A year; a longer jump is a slip of the pen. */
const LONGEST_JUMP_MS = 366 * 24 * 60 * 60_000

export function callRoutes(
  app: FastifyInstance,
  world: World,
  calls: Journal<RecordedCall>,
  faults: Faults,
) {
  app.get('/requests', async request => calls.since(sinceOf(request.query)))

  app.post('/faults', async request => {
    const body = asInput(request.body)
    faults.add({
      player_id: optionalText(body, 'player_id'),
      method: optionalText(body, 'method'),
      path: text(body, 'path'),
      status: optionalNumber(body, 'status'),
      body: body.body,
      delay_ms: optionalNumber(body, 'delay_ms') ?? 0,
      drop: body.drop === 'answer' ? 'answer' : body.drop === true,
      times: optionalNumber(body, 'times') ?? 1,
    })
    return {}
  })

  app.delete('/faults', async () => {
    faults.clear()
    return {}
  })

  app.post('/clock', async request => {
    const jump = number(asInput(request.body), 'advance_ms')
    if (jump < 0 || jump > LONGEST_JUMP_MS) throw new Refusal(400, 'The clock can’t jump that far.')
    world.clock.advance(jump)
    return { now: world.clock.iso() }
  })

  app.get('/audit', async () => world.ledger.audit())
}

export function sinceOf(query: unknown): number {
  return optionalNumber(asInput(query), 'since') ?? 0
}
