/*
 * Gives the verdict on a pair of coordinates and lists the legal states; neither call needs a
 * signed-in player or the world.
 */
import { fields, Numeric, type Routes } from '@quorvex/service/http'
import { legalStates, locationVerdict } from '../identity/locations'

const PLACE = fields({ latitude: Numeric, longitude: Numeric })

export function locationRoutes(app: Routes) {
  app.post('/v1/geo/resolve', { schema: { body: PLACE } }, async ({ body }) =>
    locationVerdict(body.latitude, body.longitude),
  )

  app.get('/v1/geo/legal-states', async () => ({ states: legalStates() }))
}
