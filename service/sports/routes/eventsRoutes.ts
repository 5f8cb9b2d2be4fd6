/*
 * Takes the world and returns a Fastify plugin that adds the lookup routes and the contest routes.
 */
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { contestRoutes } from './contests'
import { lookupRoutes } from './lookups'

/** Registered under "/events". */
export const eventsRoutes = (world: World) => async (app: FastifyInstance) => {
  lookupRoutes(app, world)
  contestRoutes(app, world)
}
