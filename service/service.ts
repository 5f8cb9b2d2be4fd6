import { createApp, type Log } from '@quorvex/service/app'
import { contestsRoutes } from '@quorvex/service/contests'
import { openControls } from '@quorvex/service/control'
import { eventAdminRoutes, marketsRoutes } from '@quorvex/service/exchange'
import { imagesRoutes } from '@quorvex/service/images'
import { paymentsRoutes, providerRoutes, siteRoutes } from '@quorvex/service/payments'
import { playersRoutes } from '@quorvex/service/players'
import { openSocket } from '@quorvex/service/realtime'
import { socialRoutes } from '@quorvex/service/social'
import { eventsRoutes } from '@quorvex/service/sports'
import { createWorld, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'

/** The whole service on a world of its own, ready to listen. */
export async function createService(log?: Log) {
  const world = createWorld()
  const app = await createApp(world, log)
  openControls(app, world, openSocket(app, world))
  await openBackEnds(app, world)
  await app.ready()
  return { world, app }
}

export async function openBackEnds(app: FastifyInstance, world: World) {
  await app.register(playersRoutes(world), { prefix: '/players' })
  await app.register(marketsRoutes(world), { prefix: '/markets' })
  await app.register(paymentsRoutes(world), { prefix: '/payments' })
  await app.register(providerRoutes(world), { prefix: '/providers' })
  await app.register(siteRoutes(), { prefix: '/site' })
  await app.register(eventsRoutes(world), { prefix: '/events' })
  await app.register(eventAdminRoutes(world), { prefix: '/events' })
  await app.register(contestsRoutes(world, 'competitions'), { prefix: '/competitions' })
  await app.register(contestsRoutes(world, 'markets'), { prefix: '/markets' })
  await app.register(contestsRoutes(world, 'events'), { prefix: '/events' })
  await app.register(socialRoutes(world), { prefix: '/social' })
  await app.register(imagesRoutes(), { prefix: '/images' })
}
