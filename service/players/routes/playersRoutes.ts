/*
 * Assembles the player endpoints into one Fastify plugin. The outer function takes the world and
 * returns the async function that receives the app, so the route groups work on the same world.
 * Only the location routes do without it.
 */
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { accountRoutes } from './account'
import { alertRoutes } from './alerts'
import { directoryRoutes } from './directory'
import { guidanceRoutes } from './guidance'
import { locationRoutes } from './locations'
import { notificationRoutes } from './notifications'
import { referralRoutes } from './referrals'
import { signInRoutes } from './signIn'
import { verificationRoutes } from './verification'

/** Registered under "/players". */
export const playersRoutes = (world: World) => async (app: FastifyInstance) => {
  signInRoutes(app, world)
  accountRoutes(app, world)
  directoryRoutes(app, world)
  guidanceRoutes(app, world)
  referralRoutes(app, world)
  notificationRoutes(app, world)
  locationRoutes(app)
  alertRoutes(app, world)
  verificationRoutes(app, world)
}
