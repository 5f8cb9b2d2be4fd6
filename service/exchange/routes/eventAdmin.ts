/*
 * Lets administrators open the markets of a contest and list the matches of a tournament, and
 * answers price requests with empty lists. The administrators' handlers check the role before they
 * look anything up or change anything.
 */
import { fields, Id, type Routes } from '@quorvex/service/http'
import { requireAdministrator } from '@quorvex/service/players'
import { contestById, eventRecord, isOpen, matchesOf, matchRecord } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { openMarkets } from '../core/markets/games'

/**
 * Registers the administrators' endpoints, and those for prices from other sources. No such source is
 * connected, so they return no prices.
 */
export const eventAdminRoutes = (world: World) => async (app: Routes) => {
  app.post(
    '/v1/events/event/activate',
    { schema: { body: fields({ event_id: Id }) } },
    async request => {
      requireAdministrator(world, request)
      const contest = contestById(world, request.body.event_id)
      // This has to come before openMarkets, so that a finished game is refused with 409 and no
      // markets are opened for it.
      if (!isOpen(contest)) throw new Refusal(409, 'That game is over.')
      openMarkets(world, contest)
      return { event: eventRecord(world, contest) }
    },
  )

  app.post(
    '/v1/matches/tournament/load',
    { schema: { body: fields({ tournament_id: Id }) } },
    async request => {
      requireAdministrator(world, request)
      const tournament = contestById(world, request.body.tournament_id)
      return { matches: matchesOf(world, tournament).map(match => matchRecord(world, match)) }
    },
  )

  app.post('/v1/prices/event/load', async request => {
    requireAdministrator(world, request)
    return { prices: [] }
  })
  // These two need no administrator, unlike the load call above. Their answer is the same whatever
  // is asked.
  app.get('/v1/prices/latest/:type/:id', async () => ({ prices: [] }))
  app.post('/v1/prices/latest/bulk/get', async () => ({ prices: [] }))
}
