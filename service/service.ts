import type { FastifyInstance } from 'fastify'
import { createApp, type Log } from './app'
import { openControls } from './control'
import { marketsRoutes } from './exchange'
import { imagesRoutes } from './images'
import { playersRoutes } from './players'
import { openSocket } from './realtime'
import { eventsRoutes } from './sports'
import { createWorld, type World } from './world'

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
  await app.register(eventsRoutes(world), { prefix: '/events' })
  await app.register(imagesRoutes(), { prefix: '/images' })
}
