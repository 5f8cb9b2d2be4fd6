import { type Contest, ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Engagement, Kind, Staged } from './engagement'
import { join } from './entries'
import { createEngagement } from './organising'
import { activate, lock } from './stages'

const HOUR = 3_600_000

/** Lets something have happened so many hours ago: not all of a new service's news is of this minute. */
export function hoursAgo(world: World, hours: number, work: () => void) {
  const backToPresent = world.clock.rewind(hours * HOUR)
  work()
  backToPresent()
}

/** The games that a contest can still be opened on, the next to begin first. */
export function gamesToCome(world: World): Contest[] {
  return ofType(world, 'team')
    .filter(
      ({ status, starts_at }) => status === 'scheduled' && starts_at > world.clock.now() + HOUR,
    )
    .sort((a, b) => a.starts_at - b.starts_at)
}

/** A contest with players in it, as far along as tests and seeds need it. */
export function stage(world: World, kind: Kind, staged: Staged): Engagement {
  const { organiser, players = [], status = 'open', given = {} } = staged
  const engagement = createEngagement(world, organiser, kind, {
    title: 'Friendly contest',
    scheduled_datetime: world.clock.iso(world.clock.now() + HOUR),
    ...kind.example(world, given),
    ...given,
  })
  kind.furnish?.(world, engagement, given)
  if (status === 'draft') return engagement
  activate(world, engagement)
  if (!kind.joinless) for (const player of players) join(world, engagement, player, given)
  if (status === 'locked') lock(world, engagement)
  return engagement
}
