import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { Hub } from './hub'

export type { Hub } from './hub'

/** Opens the realtime socket at the root path, and delivers all pushes through it. */
export function openSocket(app: FastifyInstance, world: World): Hub {
  const hub = new Hub(world, error => app.log.error(error))
  world.outbox.deliver = push => hub.deliver(push)
  app.route({
    method: 'GET',
    url: '/',
    handler: async () => {
      throw new Refusal(404, 'Only the realtime socket is here.')
    },
    wsHandler: socket => hub.connect(socket),
  })
  return hub
}
