import type { World } from '@quorvex/service/world'
import type { Cast, Kind } from './core/engagement'
import { stage } from './core/staging'
import { KINDS } from './kinds'

/** Long enough to look around. */
const OPEN_FOR_MS = 20 * 3_600_000

/** Contests of every kind, in every state worth seeing, for a player to look at. */
export function seedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) kind.seed?.(world, castOf(world, kind, player_id, others))
}

/** Contests on the games of the last two days, opened before these began: they take their course with them. */
export function seedPlayedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) kind.seedPlayed?.(world, castOf(world, kind, player_id, others))
}

function castOf(world: World, kind: Kind, player_id: string, others: string[]): Cast {
  return {
    player_id,
    others,
    stage: staged => {
      const scheduled_datetime = world.clock.iso(world.clock.now() + OPEN_FOR_MS)
      return stage(world, kind, { ...staged, given: { scheduled_datetime, ...staged.given } })
    },
  }
}
