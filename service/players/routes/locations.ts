import { asInput, number } from '@quorvex/service/http'
import type { FastifyInstance } from 'fastify'
import { addressesAt } from '../cities'
import { legalStates, locationVerdict } from '../locations'

export function locationRoutes(app: FastifyInstance) {
  app.post('/v1/geo/resolve', async request => {
    const body = asInput(request.body)
    return locationVerdict(number(body, 'latitude'), number(body, 'longitude'))
  })

  app.post('/v1/geo/addresses', async request => {
    const body = asInput(request.body)
    return { addresses: addressesAt(number(body, 'latitude'), number(body, 'longitude')) }
  })

  app.get('/v1/geo/legal-states', async () => ({ states: legalStates() }))
}
