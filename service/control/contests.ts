import { moveContest, openContest } from '@quorvex/service/contests'
import { asInput, choice, id, list, text } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'

/** Contests of any kind and in any state. What a kind takes is what its create call takes. */
export function contestRoutes(app: FastifyInstance, world: World) {
  app.post('/contests', async request => {
    const { player_id, players, status, ...given } = asInput(request.body)
    return openContest(world, {
      engagement_type: text(given, 'engagement_type', 50),
      player_id: player_id === undefined ? undefined : id({ player_id }, 'player_id'),
      players: players === undefined ? [] : list({ players }, 'players').map(String),
      status:
        status === undefined
          ? undefined
          : choice({ status }, 'status', ['draft', 'open', 'locked']),
      given,
    })
  })

  /**
   * `move` is "open", "lock", "settle" or "cancel", or one that only the kind knows: "play_round" and
   * "score" where a tournament is played, "start" and "close" for an auction.
   */
  app.post('/contests/:key', async request => {
    const body = asInput(request.body)
    return moveContest(world, id(asInput(request.params), 'key'), text(body, 'move', 50), body)
  })
}
