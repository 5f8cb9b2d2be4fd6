import { moveGame, openGame, placeOrder } from '@quorvex/service/exchange'
import { asInput, choice, flag, id, optionalNumber, optionalText } from '@quorvex/service/http'
import { playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'

export function gameRoutes(app: FastifyInstance, world: World) {
  app.post('/games', async request => {
    const body = asInput(request.body ?? {})
    return openGame(world, {
      league_id: body.league_id === undefined ? undefined : id(body, 'league_id'),
      away: optionalText(body, 'away'),
      home: optionalText(body, 'home'),
      starts_in_minutes: optionalNumber(body, 'starts_in_minutes'),
    })
  })

  app.post('/games/:id', async request => {
    const body = asInput(request.body)
    moveGame(world, id(asInput(request.params), 'id'), {
      status:
        body.status === undefined
          ? undefined
          : choice(body, 'status', ['live', 'final', 'postponed']),
      away_score: optionalNumber(body, 'away_score'),
      home_score: optionalNumber(body, 'home_score'),
      settle: flag(body, 'settle'),
    })
    return {}
  })

  app.post('/orders', async request => {
    const { player_id, ...order } = asInput(request.body)
    return placeOrder(world, playerById(world, id({ player_id }, 'player_id')).player_id, order)
  })
}
