/*
 * Joins the endpoints for settings, accounts, limits and transfers into one Fastify plugin, and
 * gives them the same world so that they share its state.
 */
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { accountRoutes } from './accounts'
import { limitRoutes } from './limits'
import { settingsRoutes } from './settings'
import { transferRoutes } from './transfers'

/** Registered under "/payments". */
export const paymentsRoutes = (world: World) => async (app: FastifyInstance) => {
  settingsRoutes(app, world)
  accountRoutes(app, world)
  limitRoutes(app, world)
  transferRoutes(app, world)
}
