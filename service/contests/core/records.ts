/*
 * Builds the plain records that lists, contest pages and players' own entries are shown from.
 * `engagementRecord` combines the shared fields with those of the contest's kind, and gets the
 * viewer's part from `entryRecord`. Amounts are kept in cents and divided by 100 here, so 2000
 * goes out as 20.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement, Entry } from './engagement'
import { potMoney, totalWinnings } from './money'
import { visibleStandings } from './standings'

export function activeEntries({ entries }: Engagement): Entry[] {
  return [...entries.values()].filter(({ status }) => status === 'active')
}

/**
 * Only active entries take up a place. Without a capacity the limit is Infinity, so the contest is
 * never full.
 */
export function isFull(engagement: Engagement): boolean {
  return activeEntries(engagement).length >= (engagement.capacity ?? Infinity)
}

/** Returns the contest's record for lists and for its page, as `viewer` may see it. */
export function engagementRecord(world: World, engagement: Engagement, viewer?: string) {
  // The kind's own fields are spread in last, so they replace a shared field of the same name.
  const { kind, market_type, status, capacity, starts_at, closes_at } = engagement
  return {
    engagement_key: engagement.engagement_key,
    engagement_id: engagement.engagement_id,
    engagement_type: kind.type,
    status,
    title: engagement.title,
    description: engagement.description,
    image: engagement.image,
    market_type,
    entry_cost: engagement.entryCost / 100,
    prize_pool: potMoney(world, engagement).paid / 100,
    participant_count: activeEntries(engagement).length,
    capacity,
    max_players: capacity,
    scheduled_datetime: starts_at === undefined ? undefined : world.clock.iso(starts_at),
    close_datetime: closes_at === undefined ? undefined : world.clock.iso(closes_at),
    admin_id: engagement.organiser,
    // Only players who are in the contest get its code, because the code also opens invite-only contests.
    invite_code: isInside(engagement, viewer) ? engagement.code : undefined,
    my_entry: viewer === undefined ? undefined : entryRecord(world, engagement, viewer),
    ...kind.record?.(world, engagement),
  }
}

/** Whether the viewer has entered the contest or organises it. */
export function isInside({ organiser, entries }: Engagement, viewer?: string): boolean {
  if (viewer === undefined) return false
  // An entry that is no longer active doesn't count, so its player loses sight of the code.
  return viewer === organiser || entries.get(viewer)?.status === 'active'
}

export function entryRecord(world: World, engagement: Engagement, player_id: string) {
  const entry = engagement.entries.get(player_id)
  if (!entry) return undefined
  // A player can have several rows. They keep the order of the ranking, so the first gives the
  // score and place, while the winnings are added up over all of them. Without a row, the score is
  // 0 and the place is missing.
  const own = visibleStandings(world, engagement).filter(row => row.player_id === player_id)
  return {
    player_id,
    status: entry.status,
    score: own[0]?.score ?? 0,
    score_label: engagement.kind.scoreLabel(engagement),
    place: own[0]?.place,
    winnings: totalWinnings(engagement, own) / 100,
    entry_detail: engagement.kind.entryDetail?.(world, engagement, entry),
  }
}
