import { mount, type Routes } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import type { BackEnd, Kind } from '../core/engagement'
import { KINDS } from '../kinds'
import { discoveryRoutes } from './discovery'
import { membershipRoutes } from './membership'
import { organiserRoutes } from './organiser'
import { privacyRoutes } from './privacy'

/** What contests answer under "/competitions", "/markets" and "/events". */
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
      takeOnly(scope, kind)
      kind.routes?.[backEnd]?.(scope, world)
    })
  }
}

/** A kind's own calls are for its own contests. A key tells the kind, also where there is no contest. */
function takeOnly(app: Routes, { type }: Kind) {
  app.addHook('preHandler', async ({ params, body }) => {
    const { engagement_key = '' } = { ...Object(params), ...Object(body) }
    const [named] = String(engagement_key).split(':')
    if (named !== type && KINDS.some(other => other.type === named)) {
      throw new Refusal(409, 'That can’t be done in a contest of this kind.')
    }
  })
}
