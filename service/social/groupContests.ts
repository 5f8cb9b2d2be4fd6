import {
  findEngagement,
  isOver,
  openToGroup,
  requireEngagement,
  resultsOf,
} from '@quorvex/service/contests'
import type { Player } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { isVisibleTo } from './people'
import type { Group } from './state'

/** Adds a contest that the player can see to a group. All members can play it then. */
export function attachEngagement(world: World, me: Player, group: Group, key: string) {
  const engagement = requireEngagement(world, key, me.player_id)
  const { engagement_key } = engagement
  if (group.engagements.includes(engagement_key)) {
    throw new Refusal(409, 'That contest is in this group already.')
  }
  openToGroup(engagement, group.members, me.player_id)
  group.engagements.unshift(engagement_key)
}

/** Returns the group's contests that `viewer` may see. For example, only its organiser can see a draft. */
export function contestsOf(world: World, { engagements }: Group, viewer: string | undefined) {
  return engagements.flatMap(key => findEngagement(world, key, viewer) ?? [])
}

export function contestRows(world: World, me: Player, group: Group) {
  return contestsOf(world, group, me.player_id).map(contest => ({
    engagement_key: contest.engagement_key,
    title: contest.title,
    // Cancelled contests count as settled, because everybody was refunded.
    settled: isOver(contest),
  }))
}

type Row = { player_id: string; contests: number; wins: number; cents: number }

/**
 * Ranks the members by their results in the group's settled contests: first by wins, then by profit. Leaves
 * out results of members who played anonymously, because the totals would reveal who they are.
 */
export function groupStandings(world: World, me: Player, group: Group) {
  if (!group.standings_enabled) return { standings: [], settled: 0 }
  const rows = new Map<string, Row>()
  const settled = contestsOf(world, group, me.player_id).filter(contest => contest.settled)
  for (const { player_id, won, cents } of settled.flatMap(contest =>
    resultsOf(world, contest, me.player_id),
  )) {
    if (!group.members.has(player_id) || !isVisibleTo(world, me, player_id)) continue
    const row = rows.get(player_id) ?? { player_id, contests: 0, wins: 0, cents: 0 }
    rows.set(player_id, row)
    row.contests += 1
    row.wins += Number(won)
    row.cents += cents
  }
  const standings = [...rows.values()]
    .sort((one, other) => other.wins - one.wins || other.cents - one.cents)
    .map(({ cents, ...row }) => ({ ...row, net: cents / 100 }))
  return { standings, settled: settled.length }
}
