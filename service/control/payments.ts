import {
  Cents,
  Flag,
  fields,
  Id,
  List,
  Optional,
  type Routes,
  Text,
  Word,
} from '@quorvex/service/http'
import { prepareWallet, READY_METHODS, stageWallet, VERDICTS } from '@quorvex/service/payments'
import { playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'

const STAGE = fields({
  player_id: Id,
  pin: Optional(Text(8)),
  methods: Optional(List(Word(...READY_METHODS))),
  instant_limit: Optional(Cents),
  next: Optional(Word(...VERDICTS)),
  clear: Optional(Flag),
  reset: Optional(Word('day', 'week')),
})

export function paymentRoutes(app: Routes, world: World) {
  /** With a PIN the wallet is open, with the methods in it; the rest changes what happens next. */
  app.post('/payments', { schema: { body: STAGE } }, async ({ body }) => {
    const player = playerById(world, body.player_id)
    if (body.pin) await prepareWallet(world, player, body.pin, body.methods ?? [])
    stageWallet(world, player.player_id, body)
    return {}
  })
}
