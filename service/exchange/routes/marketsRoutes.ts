/*
 * Builds the Fastify plugin that registers the boards and orders, both current and version 1,
 * together with portfolios and parlays. The outer call binds one world, which all these route
 * groups share.
 */
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { boardRoutes } from './boards'
import { boardRoutesV1 } from './boardsV1'
import { orderRoutes } from './orders'
import { orderRoutesV1 } from './ordersV1'
import { parlayRoutes } from './parlays'
import { portfolioRoutes } from './portfolio'

/** Registered under "/markets". */
export const marketsRoutes = (world: World) => async (app: FastifyInstance) => {
  boardRoutes(app, world)
  boardRoutesV1(app, world)
  orderRoutesV1(app, world)
  portfolioRoutes(app, world)
  orderRoutes(app, world)
  parlayRoutes(app, world)
}
