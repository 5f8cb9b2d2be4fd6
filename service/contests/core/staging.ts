import { type Contest, ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { ContestKind, ContestOptions, Engagement } from './engagement'
import { join } from './entries'
import { createEngagement } from './organising'
import { activate, lock } from './stages'

const HOUR = 3_600_000

/** Runs `work` with the clock set back, so that seed data has different dates. */
export function runInPast(world: World, hours: number, work: () => void) {
  const backToPresent = world.clock.rewind(hours * HOUR)
  work()
  backToPresent()
}

/** Returns the games that start in more than an hour, the next one first. */
export function upcomingGames(world: World): Contest[] {
  return ofType(world, 'team')
    .filter(
      ({ status, starts_at }) => status === 'scheduled' && starts_at > world.clock.now() + HOUR,
    )
    .sort((a, b) => a.starts_at - b.starts_at)
}

/** Creates a contest with players and brings it to the given status, for tests and seed data. */
export function createContest(
  world: World,
  kind: ContestKind,
  options: ContestOptions,
): Engagement {
  const { organiser, players = [], status = 'open', given = {} } = options
  const engagement = createEngagement(world, organiser, kind, {
    title: 'Friendly contest',
    scheduled_datetime: world.clock.iso(world.clock.now() + HOUR),
    ...kind.exampleFields(world, given),
    ...given,
  })
  kind.completeDraft?.(world, engagement, given)
  if (status === 'draft') return engagement
  activate(world, engagement)
  if (!kind.needsNoJoining) for (const player of players) join(world, engagement, player, given)
  if (status === 'locked') lock(world, engagement)
  return engagement
}
