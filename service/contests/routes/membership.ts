import { Cents, Flag, fields, Id, Optional, type Routes, Word } from '@quorvex/service/http'
import { signedIn } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { join, leave } from '../core/entries'
import { openInvitations, respond } from '../core/invitations'
import { engagementOf } from '../core/organising'
import { engagementRecord, entryRecord } from '../core/records'

const OPTIONS = fields({ promo_balance: Optional(Flag), escrow_amount: Optional(Cents) })
const JOIN = fields({ engagement_key: Id, options: Optional(OPTIONS) })
const ONE_CONTEST = fields({ engagement_key: Id })
const ANSWER = fields({ engagement_invite_id: Id, action: Word('accept', 'decline') })

export function membershipRoutes(app: Routes, world: World) {
  const engagements = '/v2/engagements'

  app.post(`${engagements}/join`, { schema: { body: JOIN } }, async request => {
    const { player_id } = signedIn(world, request)
    const { engagement_key, options } = request.body
    const engagement = engagementOf(world, engagement_key, player_id)
    join(world, engagement, player_id, options ?? {})
    return {
      entry: entryRecord(world, engagement, player_id),
      engagement: engagementRecord(world, engagement, player_id),
    }
  })

  app.post(`${engagements}/leave`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = signedIn(world, request)
    const engagement = engagementOf(world, request.body.engagement_key, player_id)
    leave(world, engagement, player_id)
    return { engagement: engagementRecord(world, engagement, player_id) }
  })

  app.get(`${engagements}/invites`, async request => {
    const { player_id } = signedIn(world, request)
    return {
      invites: openInvitations(world)
        .filter(invitation => invitation.player_id === player_id)
        .map(({ invitation_id, engagement, message }) => ({
          engagement_invite_id: invitation_id,
          engagement_type: engagement.kind.type,
          engagement: engagementRecord(world, engagement, player_id),
          message,
        })),
    }
  })

  app.post(`${engagements}/invite/respond`, { schema: { body: ANSWER } }, async request => {
    const { engagement_invite_id, action } = request.body
    respond(world, signedIn(world, request).player_id, engagement_invite_id, action)
    return {}
  })
}
