/*
 * Lets players see and start their identity verification, and lets administrators decide the cases
 * that need a person. The state is the player's `vouched_status`: only players in 'review' are
 * listed, and only they can be resolved. There is no separate verification record here, so the
 * player's id serves as `verification_id`.
 */
import {
  fields,
  Id,
  Offset,
  OneOf,
  Optional,
  PageSize,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { playerById } from '../accounts'
import { setVerificationStatus, verificationOf, verifyByBank } from '../identity/verification'
import { requireAdministrator, requirePlayer } from '../signIn/sessions'
import { playersIn } from '../state'

const PAGE = fields({ offset: Optional(Offset), limit: Optional(PageSize(1_000)) })
const DECISION = fields({
  verification_id: Id,
  outcome: OneOf('verified', 'failed'),
  notes: Optional(Text()),
})

export function verificationRoutes(app: Routes, world: World) {
  app.get('/v2/verification/status', async request => ({
    verification: verificationOf(requirePlayer(world, request)),
  }))

  app.get('/v2/verification/mine', async request => {
    const player = requirePlayer(world, request)
    // An unverified player gets an empty list, and any other status gives a list of one.
    const begun = player.vouched_status !== 'unverified'
    return { verifications: begun ? [verificationOf(player)] : [] }
  })

  app.post('/v2/verification/bank-link', async request => {
    const player = requirePlayer(world, request)
    verifyByBank(world, player)
    // Read after `verifyByBank`, so that the answer shows the status it left.
    return { verification: verificationOf(player) }
  })

  app.get('/v2/verification/reviews', { schema: { querystring: PAGE } }, async request => {
    requireAdministrator(world, request)
    const { offset = 0, limit = 100 } = request.query
    const reviews = [...playersIn(world).byId.values()]
      .filter(({ vouched_status }) => vouched_status === 'review')
      .map(player => ({
        ...verificationOf(player),
        verification_id: player.player_id,
        player_id: player.player_id,
        name: `${player.first_name} ${player.last_name}`,
        bank_holder: player.bank_holder,
      }))
    // Cut after filtering, so the offset counts reviews and not players: offset 200 with the
    // default limit gives reviews 200 to 299, counted from zero.
    return { reviews: reviews.slice(offset, offset + limit) }
  })

  app.post('/v2/verification/review/resolve', { schema: { body: DECISION } }, async request => {
    requireAdministrator(world, request)
    const { verification_id, outcome, notes = null } = request.body
    // Works because the list of reviews gives out `player_id` as the `verification_id`.
    const player = playerById(world, verification_id)
    // Keeps a decision from overwriting a status that isn't up for review, such as 'verified'.
    if (player.vouched_status !== 'review') {
      throw new Refusal(409, 'Nobody has to decide on this player.')
    }
    setVerificationStatus(world, player, outcome, notes)
    return { verification: verificationOf(player) }
  })
}
