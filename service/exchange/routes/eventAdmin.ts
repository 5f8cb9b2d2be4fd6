import { asInput, id } from '@quorvex/service/http'
import { signedIn } from '@quorvex/service/players'
import { contestById, eventRecord, isOpen, matchesOf, matchRecord } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { openMarkets } from '../core/games'

/** What only administrators may change, and the outside prices that nobody has connected yet. */
export const eventAdminRoutes = (world: World) => async (app: FastifyInstance) => {
  const bodyFrom = (request: FastifyRequest) => {
    if (signedIn(world, request).role !== 'admin') {
      throw new Refusal(403, 'Only administrators may do that.')
    }
    return asInput(request.body)
  }

  app.post('/v1/events/event/activate', async request => {
    const contest = contestById(world, id(bodyFrom(request), 'event_id'))
    if (!isOpen(contest)) throw new Refusal(409, 'That game is over.')
    openMarkets(world, contest)
    return { event: eventRecord(world, contest) }
  })

  app.post('/v1/matches/tournament/load', async request => {
    const tournament = contestById(world, id(bodyFrom(request), 'tournament_id'))
    return { matches: matchesOf(world, tournament).map(match => matchRecord(world, match)) }
  })

  app.post('/v1/prices/event/load', async request => {
    bodyFrom(request)
    return { prices: [] }
  })
  app.get('/v1/prices/latest/:type/:id', async () => ({ prices: [] }))
  app.post('/v1/prices/latest/bulk/get', async () => ({ prices: [] }))
}
