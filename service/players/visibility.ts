import { audienceOf } from './settings'
import type { Player } from './state'

/**
 * What other players may see: the profile with public comments, posts to followers, the
 * trading record, and single trades.
 */
type VisiblePart = 'profile' | 'posts' | 'record' | 'trades'

/**
 * Whether `viewer` may see something of `player`. Every response that tells players or visitors
 * about another player must check this.
 */
export function maySee(viewer: Player | undefined, player: Player, shown: VisiblePart): boolean {
  if (viewer === player) return true
  if (viewer && isBlockedBetween(viewer, player)) return false
  switch (shown) {
    case 'profile':
      return true
    case 'posts':
      return isInAudience(viewer, player, 'share_social')
    case 'record':
      return isInAudience(viewer, player, 'share_orders')
    case 'trades':
      return isInAudience(viewer, player, 'share_orders') || sharesWith(player, viewer)
  }
}

/** Whether one of the two has blocked the other. Neither sees the other then. */
export function isBlockedBetween(one: Player, other: Player): boolean {
  return one.blocked.has(other.player_id) || other.blocked.has(one.player_id)
}

function isInAudience(
  viewer: Player | undefined,
  player: Player,
  setting: 'share_orders' | 'share_social',
): boolean {
  const audience = audienceOf(player, setting)
  if (audience === 'followers') return viewer?.follows.has(player.player_id) ?? false
  return audience === 'public'
}

/**
 * Whether both are in a group that the player shares trades with. Its members
 * see them whatever the settings say.
 */
function sharesWith({ player_id, sharingGroups }: Player, viewer: Player | undefined): boolean {
  return [...sharingGroups].some(
    members => viewer !== undefined && members.has(viewer.player_id) && members.has(player_id),
  )
}
