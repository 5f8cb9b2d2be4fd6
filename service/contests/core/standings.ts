import type { World } from '@quorvex/service/world'
import type { Engagement, PlacedStanding, Share, Standing, VisibleStanding } from './engagement'
import { isHidden, visibleId } from './privacy'

/**
 * Sorts the entries, best first. Equal scores share a place. After the contest is settled, the
 * standings don't change any more.
 */
export function ranked(world: World, engagement: Engagement): PlacedStanding[] {
  if (engagement.settled) return engagement.settled.standings
  const order = engagement.kind
    .standings(world, engagement)
    .sort(
      (a, b) =>
        Number(a.hasNotPlayed ?? false) - Number(b.hasNotPlayed ?? false) || b.score - a.score,
    )
  let place = 1
  return order.map((standing, index) => {
    const before = order[index - 1]
    if (before && !isTied(before, standing)) place = index + 1
    return { ...standing, place }
  })
}

/**
 * Returns the standings for players. Places are missing before the first score, and
 * always if players aren't ranked.
 */
export function visibleStandings(world: World, engagement: Engagement): VisibleStanding[] {
  const rows = ranked(world, engagement)
  const isRanked = engagement.kind.isRanked?.(engagement) ?? true
  if (isRanked && rows.some(({ score }) => score !== 0)) return rows
  return rows.map(row => ({ ...row, place: undefined }))
}

function isTied(a: Standing, b: Standing): boolean {
  return a.score === b.score && (a.hasNotPlayed ?? false) === (b.hasNotPlayed ?? false)
}

/**
 * Returns shares of the pot by place. `weights` has the worth of each place, the first place first.
 * Players who tie share the worth of the places that they take up. Places that nobody reached don't
 * count. Players who haven't played get nothing.
 */
export function sharesByPlace(rows: PlacedStanding[], weights: number[]): Share[] {
  const places = new Map<number, PlacedStanding[]>()
  for (const row of rows.filter(({ hasNotPlayed }) => !hasNotPlayed))
    places.set(row.place, [...(places.get(row.place) ?? []), row])
  return [...places].flatMap(([place, tied]) => {
    const tiedWeights = weights.slice(place - 1, place - 1 + tied.length)
    const worth = tiedWeights.reduce((sum, weight) => sum + weight, 0)
    return worth > 0
      ? tied.map(({ entry_id, player_id }) => ({
          entry_id,
          player_id,
          weight: worth / tied.length,
        }))
      : []
  })
}

export function standingsPage(
  world: World,
  engagement: Engagement,
  { viewer, limit }: { viewer?: string; limit: number },
) {
  const row = ({ entry_id, place, player_id, score, detail }: VisibleStanding) => {
    const hidden = isHidden(world, engagement, player_id, viewer)
    const entry = engagement.entries.get(player_id)
    return {
      entry_id,
      place,
      player_id: visibleId(world, engagement, player_id, viewer),
      score,
      winnings: (engagement.winnings.get(entry_id) ?? 0) / 100,
      anonymous: hidden,
      is_self: player_id === viewer,
      display_name: hidden ? entry?.alias : undefined,
      entry_detail: detail,
    }
  }
  const rows = visibleStandings(world, engagement)
  const mine = rows.find(({ player_id }) => player_id === viewer)
  return {
    rows: rows.slice(0, limit).map(row),
    my_row: mine ? row(mine) : null,
    score_label: engagement.kind.scoreLabel(engagement),
  }
}
