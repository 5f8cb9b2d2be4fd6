import { installsOf } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { Circle, Engagement } from './engagement'
import { contestsIn } from './state'

/**
 * Whether somebody may know of a contest, which is also who may play: there is no other door. A draft
 * is its organiser's own. A contest by invitation is open to who was invited, to who came by its code
 * and to the members of the groups that it was added to. Visitors are known by their install alone.
 */
export function isOpenTo(
  world: World,
  engagement: Engagement,
  viewer?: string,
  install?: string,
): boolean {
  const { organiser, status, inviteOnly, entries, foundBy, foundOn, circles } = engagement
  if (viewer !== undefined && viewer === organiser) return true
  if (status === 'draft') return false
  if (!inviteOnly) return true
  if (install !== undefined && foundOn.has(install)) return true
  if (viewer === undefined) return false
  return (
    entries.has(viewer) ||
    foundBy.has(viewer) ||
    [...circles].some(circle => circle.has(viewer)) ||
    isInvited(world, engagement, viewer) ||
    // The code was typed before signing in.
    installsOf(world, viewer).some(each => foundOn.has(each))
  )
}

function isInvited(world: World, engagement: Engagement, player_id: string): boolean {
  return [...contestsIn(world).invitations.values()].some(
    invitation => invitation.engagement === engagement && invitation.player_id === player_id,
  )
}

/** Whoever has had the code goes on by the contest's key. */
export function rememberFinder(
  { foundBy, foundOn }: Engagement,
  viewer: string | undefined,
  install: string,
) {
  if (viewer === undefined) foundOn.add(install)
  else foundBy.add(viewer)
}

/**
 * Lets everybody in who belongs to a circle, for as long as they do. Whom a contest by invitation lets
 * in is its organiser's to say.
 */
export function openToCircle(engagement: Engagement, circle: Circle, player_id: string) {
  const { inviteOnly, organiser, circles } = engagement
  if (inviteOnly && player_id !== organiser) {
    throw new Refusal(409, 'Only the organizer can add a contest by invitation to a group.')
  }
  circles.add(circle)
}

/** All contests that a player may know of, to look for what has only an id of its own. */
export function visibleTo(world: World, viewer: string): Engagement[] {
  return [...contestsIn(world).byKey.values()].filter(each => isOpenTo(world, each, viewer))
}
