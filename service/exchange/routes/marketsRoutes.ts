import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { boardRoutes } from './boards'
import { olderBoardRoutes } from './olderBoards'
import { olderOrderRoutes } from './olderOrders'
import { orderRoutes } from './orders'
import { parlayRoutes } from './parlays'
import { portfolioRoutes } from './portfolio'

/** Must be registered with the prefix "/markets". */
export const marketsRoutes = (world: World) => async (app: FastifyInstance) => {
  boardRoutes(app, world)
  olderBoardRoutes(app, world)
  olderOrderRoutes(app, world)
  portfolioRoutes(app, world)
  orderRoutes(app, world)
  parlayRoutes(app, world)
}
