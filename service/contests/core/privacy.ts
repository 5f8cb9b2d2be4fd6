import type { World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { contestsIn } from './state'

/** The players' app shows what follows this prefix instead of looking a name up. */
const ANONYMOUS = 'anon:'

function isAnonymous(world: World, engagement: Engagement, player_id: string): boolean {
  const rules = contestsIn(world).privacy.get(player_id) ?? []
  const ofType = rules.filter(({ type }) => type === engagement.kind.type)
  const rule =
    ofType.find(({ engagement_id }) => engagement_id === engagement.engagement_id) ??
    ofType.find(({ engagement_id }) => engagement_id === undefined)
  return rule?.anonymous ?? false
}

/** Whether `viewer` may know who it is: the organiser always may. Room frames have no viewer. */
export function isHidden(
  world: World,
  engagement: Engagement,
  player_id: string,
  viewer?: string,
): boolean {
  if (viewer === player_id || viewer === engagement.organiser) return false
  return isAnonymous(world, engagement, player_id)
}

/** A player's id as `viewer` may see it. */
export function shownId(
  world: World,
  engagement: Engagement,
  player_id: string,
  viewer?: string,
): string {
  if (!isHidden(world, engagement, player_id, viewer)) return player_id
  return `${ANONYMOUS}${engagement.entries.get(player_id)?.alias ?? 'Anonymous'}`
}

/** The same for what is said around a contest, which may be known by its key alone. */
export function shownIn(
  world: World,
  engagement_key: string,
  player_id: string,
  viewer?: string,
): string {
  const engagement = contestsIn(world).byKey.get(engagement_key)
  return engagement ? shownId(world, engagement, player_id, viewer) : player_id
}

/** The player whom an id names that `viewer` was shown. */
export function playerShownAs(
  world: World,
  engagement: Engagement,
  shown: string,
  viewer?: string,
): string | undefined {
  return [...engagement.entries.keys()].find(
    player_id => shownId(world, engagement, player_id, viewer) === shown,
  )
}

/** Sets a rule, or clears it. Without a contest it is the player's choice for all of the type. */
export function setPrivacy(
  world: World,
  player_id: string,
  { type, engagement_id }: { type: string; engagement_id?: string },
  anonymous?: boolean,
) {
  const { privacy } = contestsIn(world)
  const others = (privacy.get(player_id) ?? []).filter(
    rule => rule.type !== type || rule.engagement_id !== engagement_id,
  )
  privacy.set(
    player_id,
    anonymous === undefined ? others : [...others, { type, engagement_id, anonymous }],
  )
}
