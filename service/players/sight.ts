import { audienceOf } from './settings'
import type { Player } from './state'

/**
 * What players show of themselves: their page and what they say in the open, what they post to their
 * followers, how they have done, and what they trade.
 */
type Shown = 'profile' | 'posts' | 'record' | 'trades'

/**
 * Whether somebody may see something of a player. Nothing else decides it: each answer that tells of
 * one player to another, or to a visitor, asks here.
 */
export function maySee(viewer: Player | undefined, player: Player, shown: Shown): boolean {
  if (viewer === player) return true
  if (viewer && areApart(viewer, player)) return false
  switch (shown) {
    case 'profile':
      return true
    case 'posts':
      return isAmong(viewer, player, 'share_social')
    case 'record':
      return isAmong(viewer, player, 'share_orders')
    case 'trades':
      return isAmong(viewer, player, 'share_orders') || sharesWith(player, viewer)
  }
}

/** Whoever blocks another player isn't seen by them either. */
export function areApart(one: Player, other: Player): boolean {
  return one.blocked.has(other.player_id) || other.blocked.has(one.player_id)
}

function isAmong(
  viewer: Player | undefined,
  player: Player,
  setting: 'share_orders' | 'share_social',
): boolean {
  const audience = audienceOf(player, setting)
  if (audience === 'followers') return viewer?.follows.has(player.player_id) ?? false
  return audience === 'public'
}

/** A circle that the player shows their trades sees them whatever the settings say. */
function sharesWith({ player_id, circles }: Player, viewer: Player | undefined): boolean {
  return [...circles].some(
    circle => viewer !== undefined && circle.has(viewer.player_id) && circle.has(player_id),
  )
}
