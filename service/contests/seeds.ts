import type { World } from '@quorvex/service/world'
import { stage } from './core/staging'
import { KINDS } from './kinds'

/** Long enough to look around. */
const OPEN_FOR_MS = 20 * 3_600_000

/** Contests of every kind, in every state worth seeing, for a player to look at. */
export function seedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) {
    kind.seed?.(world, {
      player_id,
      others,
      stage: staged => {
        const scheduled_datetime = world.clock.iso(world.clock.now() + OPEN_FOR_MS)
        const given = { scheduled_datetime, ...staged.given }
        return stage(world, kind, { ...staged, given })
      },
    })
  }
}
