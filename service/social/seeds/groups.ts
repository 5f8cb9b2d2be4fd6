/*
 * Creates three groups around one player, who owns the first and joins the other two. Each group
 * is created, filled through its invite code and given an admin, in that order, because each step
 * needs the result of the one before.
 */
import { contestsOfPlayer } from '@quorvex/service/contests'
import type { Player } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { attachEngagement } from '../groupContests'
import { createGroup, joinGroup, setRole } from '../groups'
import type { Group } from '../state'

type GroupSeed = { name: string; description: string; owner: Player; members: Player[] }

export function seedGroups(world: World, player: Player, people: Player[]) {
  // With fewer than two people, the player stands in as the missing owner.
  const [first = player, second = player] = people
  // The slices overlap on purpose of membership: the person at index 8 is in the first two groups,
  // and those at 20 and 21 are in the last two.
  const groups: GroupSeed[] = [
    {
      name: 'Sunday Regulars',
      description: 'Squares, snacks and strong opinions.',
      owner: player,
      members: people.slice(0, 9),
    },
    {
      name: 'Office Pool',
      description: 'Loser brings the coffee on Monday.',
      owner: first,
      members: [player, ...people.slice(8, 22)],
    },
    {
      name: 'Late Game Club',
      description: '',
      owner: second,
      members: [player, ...people.slice(20)],
    },
  ]
  for (const { name, description, owner, members } of groups) {
    const group = createGroup(world, owner, { name, description })
    const { group_id, invite_code } = group
    for (const member of members) joinGroup(world, member, invite_code)
    // The first member becomes admin. That is the first of the people in the player's own group,
    // and the player in the others.
    const [deputy] = members
    if (deputy) setRole(world, owner, { group_id, player_id: deputy.player_id }, 'admin')
    if (owner === player) attachOwnContests(world, player, group)
  }
}

/** Adds the player's finished contests, which make up the group's standings, and two that are still open. */
function attachOwnContests(world: World, player: Player, group: Group) {
  const finished = contestsOfPlayer(world, player.player_id, { over: true })
  // Drafts are dropped before the cut, so they do not use up the two places.
  const running = contestsOfPlayer(world, player.player_id, { over: false })
    .filter(({ status }) => status !== 'draft')
    .slice(0, 2)
  for (const { engagement_key } of [...finished, ...running]) {
    attachEngagement(world, player, group, engagement_key)
  }
}
