import { answerResent, mount, type Routes } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import type { BackEnd } from '../core/kind'
import { KINDS } from '../kinds'
import { discoveryRoutes } from './discovery'
import { membershipRoutes } from './membership'
import { organiserRoutes } from './organiser'
import { privacyRoutes } from './privacy'

/** What contests answer under "/competitions", "/markets" and "/events". */
export const contestsRoutes = (world: World, backEnd: BackEnd) => async (app: FastifyInstance) => {
  mount(app, '', (scope: Routes) => {
    answerResent(scope, spendsMoney)
    if (backEnd === 'competitions') {
      discoveryRoutes(scope, world)
      membershipRoutes(scope, world)
      organiserRoutes(scope, world)
      privacyRoutes(scope, world)
    }
    for (const { routes } of KINDS) routes?.[backEnd]?.(scope, world)
  })
}

/** Joins, stakes, bids and purchases. Two quick taps on a flash market are two stakes. */
function spendsMoney({ url, body }: FastifyRequest): boolean | 'unless answered' {
  if (url.endsWith('/flash/stake')) return 'unless answered'
  const isPayment = /\/(join|enter|parlay|stake|buy|bid|accept)$/.test(url)
  return isPayment || (typeof body === 'object' && body !== null && 'stake' in body)
}
