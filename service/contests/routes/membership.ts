/*
 * Lets a signed-in player join or leave a contest, and see and answer invitations. Each handler
 * gets the player from the request, never from the body, and passes that id to the core functions.
 * Join and leave first look the contest up for that player, then change it, and only then build
 * the records, so the answer shows the state after the change.
 */
import { Cents, Flag, fields, Id, OneOf, Optional, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { join, leave } from '../core/entries'
import { answerInvitation, openInvitations } from '../core/invitations'
import { requireEngagement } from '../core/organising'
import { engagementRecord, entryRecord } from '../core/records'

const OPTIONS = fields({ promo_balance: Optional(Flag), escrow_amount: Optional(Cents) })
const JOIN = fields({ engagement_key: Id, options: Optional(OPTIONS) })
const ONE_CONTEST = fields({ engagement_key: Id })
const INVITATION_ANSWER = fields({ engagement_invite_id: Id, action: OneOf('accept', 'decline') })

export function membershipRoutes(app: Routes, world: World) {
  const engagements = '/v2/engagements'

  app.post(`${engagements}/join`, { schema: { body: JOIN } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement_key, options } = request.body
    // Looks the contest up by player id only, without the device that the reading endpoints add.
    const engagement = requireEngagement(world, engagement_key, player_id)
    // Missing options become an empty object, so `join` gets an object in either case.
    join(world, engagement, player_id, options ?? {})
    return {
      entry: entryRecord(world, engagement, player_id),
      engagement: engagementRecord(world, engagement, player_id),
    }
  })

  app.post(`${engagements}/leave`, { schema: { body: ONE_CONTEST } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const engagement = requireEngagement(world, request.body.engagement_key, player_id)
    leave(world, engagement, player_id)
    return { engagement: engagementRecord(world, engagement, player_id) }
  })

  app.get(`${engagements}/invites`, async request => {
    const { player_id } = requirePlayer(world, request)
    // `openInvitations` is asked for the whole world, not for one player. The filter on
    // `player_id` is what keeps other players' invitations out of the answer.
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

  app.post(
    `${engagements}/invite/respond`,
    { schema: { body: INVITATION_ANSWER } },
    async request => {
      const { engagement_invite_id, action } = request.body
      // `requirePlayer` runs while the arguments are evaluated, so without a player the invitation
      // isn't touched.
      answerInvitation(world, requirePlayer(world, request).player_id, engagement_invite_id, action)
      return {}
    },
  )
}
