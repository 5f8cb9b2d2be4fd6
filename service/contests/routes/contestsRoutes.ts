import { mount, type Routes } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import type { BackEnd, ContestKind } from '../core/engagement'
import { KINDS } from '../kinds'
import { discoveryRoutes } from './discovery'
import { membershipRoutes } from './membership'
import { organiserRoutes } from './organiser'
import { privacyRoutes } from './privacy'

/**
 * Registers the contest endpoints of one back end. Contests have some under "/competitions", "/markets" and
 * "/events".
 */
export const contestsRoutes = (world: World, backEnd: BackEnd) => async (app: FastifyInstance) => {
  mount(app, '', (scope: Routes) => {
    if (backEnd === 'competitions') {
      discoveryRoutes(scope, world)
      membershipRoutes(scope, world)
      organiserRoutes(scope, world)
      privacyRoutes(scope, world)
    }
  })
  for (const kind of KINDS) {
    mount(app, '', scope => {
      refuseOtherKinds(scope, kind)
      kind.routes?.[backEnd]?.(scope, world)
    })
  }
}

/**
 * Refuses contests of other kinds at a kind's own endpoints. A contest's key begins with its kind
 * ("squares:123"), so this also works for contests that don't exist.
 */
function refuseOtherKinds(app: Routes, { type }: ContestKind) {
  app.addHook('preHandler', async ({ params, body }) => {
    const { engagement_key = '' } = { ...Object(params), ...Object(body) }
    const [named] = String(engagement_key).split(':')
    if (named !== type && KINDS.some(other => other.type === named)) {
      throw new Refusal(409, 'That can’t be done in a contest of this kind.')
    }
  })
}
