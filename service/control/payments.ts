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
  /** `pin` or `methods` set up the player's wallet. The other fields change its limits and how payments end. */
  app.post('/payments', { schema: { body: STAGE } }, async ({ body }) => {
    const player = playerById(world, body.player_id)
    const { pin = '2468', methods = [] } = body
    if (body.pin || body.methods) await prepareWallet(world, player, pin, methods)
    stageWallet(world, player.player_id, body)
    return {}
  })
}
