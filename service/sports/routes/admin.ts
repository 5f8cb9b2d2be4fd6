/*
 * Adds endpoints for opening a game's markets and for listing a tournament's matches, plus price
 * endpoints that answer with an empty list. The handlers that need an administrator get their
 * input through bodyFrom, which checks the role before it reads the body.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { openMarkets } from '../../exchange/games'
import { asInput, id } from '../../input'
import { signedIn } from '../../players'
import { Refusal } from '../../refusal'
import type { World } from '../../world'
import { contestById, isOpen, matchesOf } from '../contests'
import { eventRecord, matchRecord } from '../records'

/** What only administrators may change, and the outside prices that nobody has connected yet. */
export function adminRoutes(app: FastifyInstance, world: World) {
  const bodyFrom = (request: FastifyRequest) => {
    if (signedIn(world, request).role !== 'admin') {
      throw new Refusal(403, 'Only administrators may do that.')
    }
    return asInput(request.body)
  }

  app.post('/v1/events/event/activate', async request => {
    const contest = contestById(world, id(bodyFrom(request), 'event_id'))
    // Checked before any market is opened, so a contest that is neither scheduled nor live gets a
    // 409 and stays as it was.
    if (!isOpen(contest)) throw new Refusal(409, 'That game is over.')
    openMarkets(world, contest)
    return { event: eventRecord(world, contest) }
  })

  app.post('/v1/matches/tournament/load', async request => {
    const tournament = contestById(world, id(bodyFrom(request), 'tournament_id'))
    return { matches: matchesOf(world, tournament).map(match => matchRecord(world, match)) }
  })

  app.post('/v1/prices/event/load', async request => {
    // Called for its checks alone; the input it returns is not needed.
    bodyFrom(request)
    return { prices: [] }
  })
  app.get('/v1/prices/latest/:type/:id', async () => ({ prices: [] }))
  app.post('/v1/prices/latest/bulk/get', async () => ({ prices: [] }))
}
