import type { FastifyInstance } from 'fastify'
import type { World } from '../world'

/** To be registered under "/events". */
export const eventsRoutes: (world: World) => (app: FastifyInstance) => Promise<void> =
  () => async () => {}
