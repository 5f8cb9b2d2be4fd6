import type { Player } from './state'

/** Whoever blocks another player isn't seen by them either. */
export function areApart(one: Player, other: Player): boolean {
  return one.blocked.has(other.player_id) || other.blocked.has(one.player_id)
}
