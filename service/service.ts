/*
 * Assembles one app around one `World`: the control routes, the realtime socket and the back ends
 * all receive the same object, so a write through one is visible to the others. Each call creates
 * a new world, which keeps services in one process apart.
 */
import { createApp, type Log } from '@quorvex/service/app'
import { contestsRoutes } from '@quorvex/service/contests'
import { registerControls } from '@quorvex/service/control'
import { eventAdminRoutes, marketsRoutes } from '@quorvex/service/exchange'
import { namedPlugin } from '@quorvex/service/http'
import { imagesRoutes } from '@quorvex/service/images'
import { paymentsRoutes, providerRoutes, siteRoutes } from '@quorvex/service/payments'
import { playersRoutes } from '@quorvex/service/players'
import { openSocket } from '@quorvex/service/realtime'
import { socialRoutes } from '@quorvex/service/social'
import { eventsRoutes } from '@quorvex/service/sports'
import { createWorld, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'

/**
 * Creates the whole service with its own in-memory data. `watch` can add
 * hooks that see and change the output.
 */
export async function createService(log?: Log, watch?: (app: FastifyInstance) => void) {
  const world = createWorld()
  const app = await createApp(world, log)
  // Fastify plugins inherit the hooks that exist when they are registered, so `watch` has to run
  // before the back ends are added.
  watch?.(app as FastifyInstance)
  // `openSocket` runs first, as an argument, and the controls get the hub it returns.
  registerControls(app, world, openSocket(app, world))
  await registerBackEnds(app, world)
  await app.ready()
  return { world, app }
}

export async function registerBackEnds(app: FastifyInstance, world: World) {
  // Some prefixes occur more than once. Their plugins share one URL space, and Fastify refuses a
  // repeated method and path.
  const backEnds = [
    ['/players', playersRoutes(world)],
    ['/markets', marketsRoutes(world)],
    ['/payments', paymentsRoutes(world)],
    ['/providers', providerRoutes(world)],
    ['/site', siteRoutes()],
    ['/events', eventsRoutes(world)],
    ['/events', eventAdminRoutes(world)],
    ['/competitions', contestsRoutes(world, 'competitions')],
    ['/markets', contestsRoutes(world, 'markets')],
    ['/events', contestsRoutes(world, 'events')],
    ['/social', socialRoutes(world)],
    ['/images', imagesRoutes()],
  ] as const
  for (const [prefix, routes] of backEnds)
    await app.register(namedPlugin(prefix, routes), { prefix })
}
