import type { World } from '@quorvex/service/world'
import { stage } from './core/staging'
import { KINDS } from './kinds'

/** Contests of every kind, in every state worth seeing, for a player to look at. */
export function seedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) {
    kind.seed?.(world, { player_id, others, stage: staged => stage(world, kind, staged) })
  }
}
