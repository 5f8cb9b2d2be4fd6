/*
 * Bundles the routes for boards, orders, portfolios and parlays into one Fastify plugin, with the
 * outer call binding the world that they share.
 */
import type { FastifyInstance } from 'fastify'
import type { World } from '../../world'
import { boardRoutes } from './boards'
import { orderRoutes } from './orders'
import { parlayRoutes } from './parlays'
import { portfolioRoutes } from './portfolio'

/** To be registered under "/markets". */
export const marketsRoutes = (world: World) => async (app: FastifyInstance) => {
  boardRoutes(app, world)
  orderRoutes(app, world)
  portfolioRoutes(app, world)
  parlayRoutes(app, world)
}
