/*
 * Registers the control routes that show recorded requests, set up and clear faults, advance the
 * clock and report on the ledger and the service's load. The journal and the faults belong to the
 * caller, whose hooks fill the one and apply the other, so these routes must get the same
 * instances.
 */
import { performance } from 'node:perf_hooks'
import {
  Anything,
  Flag,
  fields,
  Id,
  Numeric,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { Faults } from './faults'
import type { Journal } from './journal'

export type RecordedRequest = {
  method: string
  path: string
  query: unknown
  headers: unknown
  body: unknown
  player_id: string | undefined
}

/** A year. A longer jump is probably a typo. */
const MAX_JUMP_MS = 366 * 24 * 60 * 60_000

export const SINCE = fields({ since: Optional(Numeric) })

const PLAYER_FILTER = fields({ player_id: Optional(Id) })

const FAULT = fields({
  player_id: Optional(Id),
  method: Optional(Text()),
  path: Text(),
  status: Optional(Numeric),
  body: Optional(Anything),
  delay_ms: Optional(Numeric),
  drop: Optional(Anything),
  works: Optional(Flag),
  times: Optional(Numeric),
})

export function callRoutes(
  app: Routes,
  world: World,
  calls: Journal<RecordedRequest>,
  faults: Faults,
) {
  app.get('/requests', { schema: { querystring: SINCE } }, async request =>
    calls.since(request.query.since ?? 0),
  )

  app.post('/faults', { schema: { body: FAULT } }, async request => {
    const { drop } = request.body
    // The defaults come before the body, so that its fields win, and `drop` comes after it, to
    // replace the raw value: "answer" and true are kept, anything else, such as "yes", becomes
    // false.
    faults.add({
      delay_ms: 0,
      times: 1,
      works: false,
      ...request.body,
      drop: drop === 'answer' ? 'answer' : drop === true,
    })
    return {}
  })

  app.delete('/faults', { schema: { querystring: PLAYER_FILTER } }, async request => {
    faults.clear(request.query.player_id)
    return {}
  })

  app.post('/clock', { schema: { body: fields({ advance_ms: Numeric }) } }, async request => {
    const jump = request.body.advance_ms
    // Time can't go backwards. A jump of 0 or of exactly the maximum is allowed.
    if (jump < 0 || jump > MAX_JUMP_MS) throw new Refusal(400, 'The clock can’t jump that far.')
    world.clock.advance(jump)
    return { now: world.clock.iso() }
  })

  app.get('/audit', async () => world.ledger.audit())

  /** Returns how long the event loop has been busy since the service started. */
  app.get('/work', async () => ({ worked_ms: performance.eventLoopUtilization().active }))
}
