import { asInput, choice, id, optionalNumber, optionalText } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { playerById } from '../accounts'
import { administrator, signedIn } from '../sessions'
import { playersIn } from '../state'
import { decide, verificationOf, verifyByBank } from '../verification'

export function verificationRoutes(app: FastifyInstance, world: World) {
  app.get('/v2/verification/status', async request => ({
    verification: verificationOf(signedIn(world, request)),
  }))

  app.get('/v2/verification/mine', async request => {
    const player = signedIn(world, request)
    const begun = player.vouched_status !== 'unverified'
    return { verifications: begun ? [verificationOf(player)] : [] }
  })

  app.post('/v2/verification/bank-link', async request => {
    const player = signedIn(world, request)
    verifyByBank(world, player)
    return { verification: verificationOf(player) }
  })

  app.get('/v2/verification/reviews', async request => {
    administrator(world, request)
    const query = asInput(request.query)
    const offset = Math.max(0, optionalNumber(query, 'offset') ?? 0)
    const limit = Math.max(1, optionalNumber(query, 'limit') ?? 100)
    const reviews = [...playersIn(world).byId.values()]
      .filter(({ vouched_status }) => vouched_status === 'review')
      .map(player => ({
        ...verificationOf(player),
        player_id: player.player_id,
        name: `${player.first_name} ${player.last_name}`,
        bank_holder: player.bank_holder,
      }))
    return { reviews: reviews.slice(offset, offset + limit) }
  })

  app.post('/v2/verification/review/resolve', async request => {
    administrator(world, request)
    const body = asInput(request.body)
    const player = playerById(world, id(body, 'verification_id'))
    if (player.vouched_status !== 'review') {
      throw new Refusal(409, 'Nobody has to decide on this player.')
    }
    const outcome = choice(body, 'outcome', ['verified', 'failed'])
    decide(world, player, outcome, optionalText(body, 'notes') ?? null)
    return { verification: verificationOf(player) }
  })
}
