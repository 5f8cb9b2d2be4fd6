/*
 * Takes the world and returns a Fastify plugin that adds the lookup, contest and admin routes to
 * one app.
 */
import type { FastifyInstance } from 'fastify'
import type { World } from '../../world'
import { adminRoutes } from './admin'
import { contestRoutes } from './contests'
import { lookupRoutes } from './lookups'

/** To be registered under "/events". */
export const eventsRoutes = (world: World) => async (app: FastifyInstance) => {
  lookupRoutes(app, world)
  contestRoutes(app, world)
  adminRoutes(app, world)
}
