import {
  Cents,
  Flag,
  fields,
  Id,
  List,
  OneOf,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { changeWallet, prepareWallet, READY_METHODS, VERDICTS } from '@quorvex/service/payments'
import { playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'

const WALLET_SETUP = fields({
  player_id: Id,
  pin: Optional(Text(8)),
  methods: Optional(List(OneOf(...READY_METHODS))),
  instant_limit: Optional(Cents),
  next: Optional(OneOf(...VERDICTS)),
  clear: Optional(Flag),
  reset: Optional(OneOf('day', 'week')),
})

export function paymentRoutes(app: Routes, world: World) {
  /**
   * `pin` and `methods` set up the player's wallet. The other fields change what would otherwise take days
   * or depend on the payment provider.
   */
  app.post('/payments', { schema: { body: WALLET_SETUP } }, async ({ body }) => {
    const player = playerById(world, body.player_id)
    const { pin = '2468', methods = [] } = body
    if (body.pin || body.methods) await prepareWallet(world, player, pin, methods)
    changeWallet(world, player.player_id, body)
    return {}
  })
}
