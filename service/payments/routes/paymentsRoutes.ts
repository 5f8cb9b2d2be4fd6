import { clearingIn } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { clearingOf } from '../allowances'
import { paymentsIn } from '../state'
import { accountRoutes } from './accounts'
import { limitRoutes } from './limits'
import { settingsRoutes } from './settings'
import { transferRoutes } from './transfers'

/** To be registered under "/payments". */
export const paymentsRoutes = (world: World) => async (app: FastifyInstance) => {
  clearingIn(world).of = player_id => {
    const wallet = paymentsIn(world).wallets.get(player_id)
    return wallet ? clearingOf(wallet) : { credited: 0, held: 0 }
  }
  settingsRoutes(app, world)
  accountRoutes(app, world)
  limitRoutes(app, world)
  transferRoutes(app, world)
}
