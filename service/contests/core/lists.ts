import type { World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { hasAccepted } from './invitations'
import { tooLateReason } from './stages'
import { contestsIn } from './state'

type Filter = { types?: string[] }

/**
 * Returns the public contests: first those that take entries, then the live
 * ones. The next to close comes first.
 */
export function publicContests(
  world: World,
  { types, includeLive }: Filter & { includeLive: boolean },
): Engagement[] {
  return contestsOfTypes(world, types)
    .filter(({ inviteOnly }) => !inviteOnly)
    .filter(({ status }) => status === 'open' || (includeLive && status === 'locked'))
    .sort(
      (a, b) =>
        Number(a.status !== 'open') - Number(b.status !== 'open') ||
        closingTime(a) - closingTime(b),
    )
}

/**
 * Returns the contests that a player has entered or organises, newest first. Leaves
 * out drafts that can no longer open.
 */
export function contestsOfPlayer(
  world: World,
  player_id: string,
  { types, over }: Filter & { over: boolean },
): Engagement[] {
  return contestsOfTypes(world, types)
    .filter(engagement => isOver(engagement) === over && isOwn(world, engagement, player_id))
    .filter(engagement => engagement.status !== 'draft' || !tooLateReason(world, engagement))
    .sort((a, b) => b.created_at - a.created_at)
}

export function isOver({ status }: Engagement): boolean {
  return status === 'settled' || status === 'cancelled'
}

function isOwn(world: World, engagement: Engagement, player_id: string): boolean {
  return (
    engagement.organiser === player_id ||
    engagement.entries.get(player_id)?.status === 'active' ||
    (engagement.status === 'open' && hasAccepted(world, engagement, player_id))
  )
}

function contestsOfTypes(world: World, types: string[] = []): Engagement[] {
  return [...contestsIn(world).byKey.values()].filter(
    ({ kind }) => types.length === 0 || types.includes(kind.type),
  )
}

function closingTime({ closes_at = Infinity }: Engagement): number {
  return closes_at
}

/** Returns the public contests that ask something about a game, with what they ask. */
export function publicContestsOnGame(world: World, contest_id: string) {
  return publicContests(world, { includeLive: true }).flatMap(engagement => {
    const legs = engagement.kind.legsOn?.(engagement, contest_id)
    return legs && legs.length > 0 ? [{ engagement, legs }] : []
  })
}
