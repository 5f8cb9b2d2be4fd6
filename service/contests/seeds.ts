import type { World } from '@quorvex/service/world'
import type { ContestKind, SeedOptions } from './core/engagement'
import { createContest } from './core/staging'
import { KINDS } from './kinds'

/** How long seeded contests take entries. */
const OPEN_FOR_MS = 20 * 3_600_000

/** Creates contests of every kind and in every state, for the test player to look at. */
export function seedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) kind.seed?.(world, seedOptionsFor(world, kind, player_id, others))
}

/**
 * Creates contests while the clock is set two days back. Their games have been played by the time that the
 * service starts, so these contests are in progress or settled.
 */
export function seedPlayedContests(world: World, player_id: string, others: string[]) {
  for (const kind of KINDS) kind.seedPlayed?.(world, seedOptionsFor(world, kind, player_id, others))
}

function seedOptionsFor(
  world: World,
  kind: ContestKind,
  player_id: string,
  others: string[],
): SeedOptions {
  return {
    player_id,
    others,
    createContest: contest => {
      const scheduled_datetime = world.clock.iso(world.clock.now() + OPEN_FOR_MS)
      return createContest(world, kind, {
        ...contest,
        given: { scheduled_datetime, ...contest.given },
      })
    },
  }
}
