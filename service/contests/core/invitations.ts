import { isBlockedBetween, notify, playerById, playersIn } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { join, requireOpenEntries } from './entries'
import { linkTo } from './stages'
import { contestsIn, type Invitation } from './state'

/**
 * Invites players to a contest. Skips those who are in it, have an open invitation, or are
 * separated from the organiser by a block.
 */
export function invite(
  world: World,
  engagement: Engagement,
  player_ids: string[],
  message?: string,
) {
  const players = [...new Set(player_ids)].map(player_id => playerById(world, player_id))
  if (players.length === 0) throw new Refusal(400, 'Say whom to invite.')
  // The invited players couldn't open a draft, because only its organiser can see it.
  if (engagement.status === 'draft') throw new Refusal(409, 'Open the contest before you invite.')
  requireOpenEntries(engagement)
  const host = playersIn(world).byId.get(engagement.organiser ?? '')
  const open = openInvitations(world).filter(other => other.engagement === engagement)
  const isEnteredOrInvited = ({ player_id }: { player_id: string }) =>
    open.some(other => other.player_id === player_id) ||
    engagement.entries.get(player_id)?.status === 'active'
  if (players.every(isEnteredOrInvited)) throw new Refusal(409, 'They are in or invited already.')
  for (const player of players) {
    const { player_id } = player
    if ((host && isBlockedBetween(host, player)) || isEnteredOrInvited(player)) continue
    const invitation_id = world.newId()
    contestsIn(world).invitations.set(invitation_id, {
      invitation_id,
      engagement,
      player_id,
      message,
      status: 'open',
    })
    notify(world, player, {
      title: `You’re invited to ${engagement.title}`,
      body: message,
      category: 'contests.invites',
      link: linkTo(engagement),
      causedBy: engagement.organiser,
    })
  }
}

/** Returns the unanswered invitations to contests that still take entries. */
export function openInvitations(world: World): Invitation[] {
  return [...contestsIn(world).invitations.values()].filter(
    ({ status, engagement }) => status === 'open' && engagement.status === 'open',
  )
}

/** Withdraws the unanswered invitations between two players. */
export function endInvitationsBetween(world: World, one: string, other: string) {
  const { invitations } = contestsIn(world)
  for (const { invitation_id, engagement, player_id, status } of [...invitations.values()]) {
    const pair = [engagement.organiser, player_id]
    if (status === 'open' && pair.includes(one) && pair.includes(other)) {
      invitations.delete(invitation_id)
    }
  }
}

/**
 * Accepts or declines an invitation. Accepting one to a free contest also joins it. If the contest costs
 * money, accepting only adds it to the player's list of contests. The player joins and pays later.
 */
export function answerInvitation(
  world: World,
  player_id: string,
  invitation_id: string,
  action: 'accept' | 'decline',
) {
  const invitation = contestsIn(world).invitations.get(invitation_id)
  if (invitation?.player_id !== player_id) {
    throw new Refusal(404, 'That invitation is gone.')
  }
  const { engagement, status } = invitation
  if (status !== 'open') throw new Refusal(409, 'You have answered that invitation.')
  const hasEntered = engagement.entries.get(player_id)?.status === 'active'
  if (action === 'accept' && !hasEntered) {
    requireOpenEntries(engagement)
    if (isFree(engagement)) join(world, engagement, player_id, {})
  }
  invitation.status = action === 'accept' ? 'accepted' : 'declined'
}

/**
 * Whether the player has accepted an invitation. If the contest costs money, the
 * player may not have joined it yet.
 */
export function hasAccepted(world: World, engagement: Engagement, player_id: string): boolean {
  return [...contestsIn(world).invitations.values()].some(
    invitation =>
      invitation.engagement === engagement &&
      invitation.player_id === player_id &&
      invitation.status === 'accepted',
  )
}

function isFree({ entryCost, kind }: Engagement): boolean {
  return entryCost === 0 && !kind.needsNoJoining && !kind.onJoin
}

export function invitationsTo(world: World, engagement: Engagement) {
  return [...contestsIn(world).invitations.values()]
    .filter(invitation => invitation.engagement === engagement)
    .map(({ invitation_id, player_id, message, status }) => ({
      engagement_invite_id: invitation_id,
      player_id,
      message,
      status,
    }))
}
