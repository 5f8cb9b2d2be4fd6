import { createApp } from './app'
import { marketsRoutes } from './exchange'
import { playersRoutes } from './players'
import { eventsRoutes } from './sports'
import { createWorld } from './world'

/** The whole service on a world of its own, ready to listen. */
export async function createService({ log = false } = {}) {
  const world = createWorld()
  const app = await createApp(world, { log })
  await app.register(playersRoutes(world), { prefix: '/players' })
  await app.register(marketsRoutes(world), { prefix: '/markets' })
  await app.register(eventsRoutes(world), { prefix: '/events' })
  await app.ready()
  return { world, app }
}
