import type { World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { contestsIn } from './state'

/**
 * The prefix of hidden players' ids. The app shows the text after it, instead
 * of looking up the player's name.
 */
const ANONYMOUS = 'anon:'

function isAnonymous(world: World, engagement: Engagement, player_id: string): boolean {
  const rules = contestsIn(world).privacy.get(player_id) ?? []
  const ofType = rules.filter(({ type }) => type === engagement.kind.type)
  const rule =
    ofType.find(({ engagement_id }) => engagement_id === engagement.engagement_id) ??
    ofType.find(({ engagement_id }) => engagement_id === undefined)
  return rule?.anonymous ?? false
}

/**
 * Whether a player is anonymous to `viewer`. The organiser always sees who it is.
 * `viewer` is missing for visitors.
 */
export function isHidden(
  world: World,
  engagement: Engagement,
  player_id: string,
  viewer?: string,
): boolean {
  if (viewer === player_id || viewer === engagement.organiser) return false
  return isAnonymous(world, engagement, player_id)
}

/** Returns the player's id, or an alias if the player is anonymous to `viewer`. */
export function visibleId(
  world: World,
  engagement: Engagement,
  player_id: string,
  viewer?: string,
): string {
  if (!isHidden(world, engagement, player_id, viewer)) return player_id
  return `${ANONYMOUS}${engagement.entries.get(player_id)?.alias ?? 'Anonymous'}`
}

/** Like `visibleId`, for callers that know only the contest's key, such as its comments. */
export function visibleIdIn(
  world: World,
  engagement_key: string,
  player_id: string,
  viewer?: string,
): string {
  const engagement = contestsIn(world).byKey.get(engagement_key)
  return engagement ? visibleId(world, engagement, player_id, viewer) : player_id
}

/** Finds the player behind an id or alias that `viewer` was shown. */
export function playerByVisibleId(
  world: World,
  engagement: Engagement,
  shown: string,
  viewer?: string,
): string | undefined {
  return [...engagement.entries.keys()].find(
    player_id => visibleId(world, engagement, player_id, viewer) === shown,
  )
}

/**
 * Sets whether a player is anonymous in one contest, or without `engagement_id` in all contests of a type.
 * Without `anonymous`, the rule is removed.
 */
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
