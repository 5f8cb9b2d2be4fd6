/*
 * Joins the people, thread and group endpoints into one Fastify plugin. All three register on the
 * same scope and work on the same world.
 */
import { mount } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { groupRoutes } from './groups'
import { peopleRoutes } from './people'
import { threadRoutes } from './threads'

/** Registered under "/social". */
export const socialRoutes = (world: World) => async (app: FastifyInstance) => {
  mount(app, '/v2/social', scope => {
    peopleRoutes(scope, world)
    threadRoutes(scope, world)
    groupRoutes(scope, world)
  })
}
