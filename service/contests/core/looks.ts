import type { World } from '@quorvex/service/world'
import { engagementRecord } from './records'
import { standingsPage } from './standings'
import { contestsIn } from './state'

/** Whether the contest takes entries, is being played, or is over. */
export function statusOf(world: World, key: string): string | undefined {
  return contestsIn(world).byKey.get(key)?.status
}

/** All that everybody sees of a contest, as one text: another text, and something there has changed. */
export function looksOf(world: World, key: string): string | undefined {
  const engagement = contestsIn(world).byKey.get(key)
  if (!engagement) return undefined
  return JSON.stringify([
    // First: the standings take over what has been played since.
    standingsPage(world, engagement, { limit: Infinity }),
    engagementRecord(world, engagement),
    engagement.kind.detail(world, engagement),
    engagement.kind.elsewhere?.(engagement),
  ])
}
