import { installsOf } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Members } from './engagement'
import { contestsIn } from './state'

/**
 * Whether somebody may see a contest. Everybody who can see it may also play. A draft is visible
 * only to its organiser. An invite-only contest is visible to players who were invited, to those
 * who used its code, and to members of the groups that it was added to. Visitors who aren't signed
 * in are recognised by their install.
 */
export function isVisibleTo(
  world: World,
  engagement: Engagement,
  viewer?: string,
  install?: string,
): boolean {
  const { organiser, status, inviteOnly, entries, foundByPlayers, foundOnInstalls, groups } =
    engagement
  if (viewer !== undefined && viewer === organiser) return true
  if (status === 'draft') return false
  if (!inviteOnly) return true
  if (install !== undefined && foundOnInstalls.has(install)) return true
  if (viewer === undefined) return false
  return (
    entries.has(viewer) ||
    foundByPlayers.has(viewer) ||
    [...groups].some(members => members.has(viewer)) ||
    isInvited(world, engagement, viewer) ||
    // The player may have entered the code before signing in, when only the install was known.
    installsOf(world, viewer).some(id => foundOnInstalls.has(id))
  )
}

function isInvited(world: World, engagement: Engagement, player_id: string): boolean {
  return [...contestsIn(world).invitations.values()].some(
    invitation => invitation.engagement === engagement && invitation.player_id === player_id,
  )
}

/** Remembers who looked a contest up by its code, because later requests contain only the contest's key. */
export function rememberCodeUse(
  { foundByPlayers, foundOnInstalls }: Engagement,
  viewer: string | undefined,
  install: string,
) {
  if (viewer === undefined) foundOnInstalls.add(install)
  else foundByPlayers.add(viewer)
}

/**
 * Gives the members of a group access to a contest, for as long as they are members. Only the organiser can
 * do this with an invite-only contest.
 */
export function openToGroup(engagement: Engagement, members: Members, player_id: string) {
  const { inviteOnly, organiser, groups } = engagement
  if (inviteOnly && player_id !== organiser) {
    throw new Refusal(409, 'Only the organizer can add a contest by invitation to a group.')
  }
  groups.add(members)
}

/**
 * Returns all contests that a player may see. Used to find a pick, bid or question by its id, when the
 * request doesn't say which contest it belongs to.
 */
export function engagementsVisibleTo(world: World, viewer: string): Engagement[] {
  return [...contestsIn(world).byKey.values()].filter(engagement =>
    isVisibleTo(world, engagement, viewer),
  )
}
