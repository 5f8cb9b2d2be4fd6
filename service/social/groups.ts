import { randomInt } from 'node:crypto'
import { type Player, playerById } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { contestsOf } from './groupContests'
import { isVisibleTo } from './people'
import { type Group, type Role, socialIn } from './state'

/** Without I, O, 0 and 1, which are easily confused when players read a code out. */
const CODE_LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
const CODE_LENGTH = 8

const RANKS: Role[] = ['owner', 'admin', 'member']
export const LEADERS: Role[] = ['owner', 'admin']

export type GroupChange = Partial<
  Pick<Group, 'name' | 'description' | 'visibility' | 'standings_enabled'>
>

export function createGroup(world: World, me: Player, change: GroupChange & { name: string }) {
  const group: Group = {
    group_id: world.newId(),
    description: '',
    visibility: 'invite',
    standings_enabled: true,
    ...change,
    invite_code: newCode(world),
    members: new Map([[me.player_id, 'owner']]),
    removed: new Set(),
    engagements: [],
  }
  socialIn(world).groups.set(group.group_id, group)
  return group
}

export function groupsOf(world: World, { player_id }: Player): Group[] {
  return [...socialIn(world).groups.values()].filter(({ members }) => members.has(player_id))
}

/** Returns the group if the player is a member with one of the given roles. */
export function requireGroupRole(world: World, me: Player, group_id: string, roles = RANKS): Group {
  const group = groupById(world, group_id)
  const role = roleIn(group, me.player_id)
  // The same response as for a group that doesn't exist.
  if (!role) throw new Refusal(404, 'Group not found')
  if (!roles.includes(role)) throw new Refusal(422, 'Your role in this group doesn’t allow that.')
  return group
}

export function groupById(world: World, group_id: string): Group {
  const group = socialIn(world).groups.get(group_id)
  if (!group) throw new Refusal(404, 'Group not found')
  return group
}

export function groupByCode(world: World, code: string): Group {
  const wanted = code.trim().toUpperCase()
  for (const group of socialIn(world).groups.values()) {
    if (group.invite_code === wanted) return group
  }
  throw new Refusal(404, 'Invite code not found')
}

/** Does nothing if the player is a member already. */
export function joinGroup(world: World, { player_id }: Player, code: string): Group {
  const group = groupByCode(world, code)
  if (group.removed.has(player_id)) {
    throw new Refusal(422, 'You were removed from this group, so its code no longer works for you.')
  }
  if (!group.members.has(player_id)) group.members.set(player_id, 'member')
  return group
}

export function leaveGroup(world: World, me: Player, group_id: string) {
  const group = requireGroupRole(world, me, group_id)
  if (roleIn(group, me.player_id) === 'owner') {
    throw new Refusal(422, 'Make somebody else the owner first, or delete the group.')
  }
  removeFromGroup(world, group, me.player_id)
}

/** Removes a member. The group no longer sees the player's trades, even if the player joins again. */
function removeFromGroup(world: World, { members }: Group, player_id: string) {
  members.delete(player_id)
  playerById(world, player_id).sharingGroups.delete(members)
}

export function updateGroup(world: World, me: Player, group_id: string, change: GroupChange) {
  return Object.assign(requireGroupRole(world, me, group_id, LEADERS), change)
}

export function deleteGroup(world: World, me: Player, group_id: string) {
  const group = requireGroupRole(world, me, group_id, ['owner'])
  socialIn(world).groups.delete(group_id)
  // Contests that were added to the group let everybody in the group's `members` map play. Empty the map, or
  // the members would keep that access after the group is deleted.
  for (const player_id of [...group.members.keys()]) removeFromGroup(world, group, player_id)
}

export function setRole(
  world: World,
  me: Player,
  { group_id, player_id }: MemberId,
  role: Exclude<Role, 'owner'>,
) {
  const group = requireGroupRole(world, me, group_id, ['owner'])
  if (requireRoleOf(group, player_id) === 'owner') {
    throw new Refusal(422, 'Make somebody else the owner first.')
  }
  group.members.set(player_id, role)
}

export function removeMember(world: World, me: Player, { group_id, player_id }: MemberId) {
  const group = requireGroupRole(world, me, group_id, LEADERS)
  if (!mayRemove(group, me, requireRoleOf(group, player_id))) {
    throw new Refusal(422, 'Your role in this group doesn’t allow that.')
  }
  removeFromGroup(world, group, player_id)
  group.removed.add(player_id)
}

/** The owner can remove everybody else. Admins can only remove ordinary members. */
function mayRemove(group: Group, me: Player | undefined, role: Role): boolean {
  const own = roleIn(group, me?.player_id)
  return own === 'owner' ? role !== 'owner' : own === 'admin' && role === 'member'
}

export function transferOwnership(world: World, me: Player, { group_id, player_id }: MemberId) {
  const group = requireGroupRole(world, me, group_id, ['owner'])
  requireRoleOf(group, player_id)
  if (player_id === me.player_id) throw new Refusal(422, 'You own this group already.')
  group.members.set(me.player_id, 'admin')
  group.members.set(player_id, 'owner')
}

/** Returns the owner first, then the admins, then the others in the order in which they joined. */
export function memberList(world: World, me: Player, group_id: string) {
  return visibleMembers(world, me, requireGroupRole(world, me, group_id))
    .map(([player_id, role]) => ({ player_id, role }))
    .sort((one, other) => RANKS.indexOf(one.role) - RANKS.indexOf(other.role))
}

/**
 * Leaves out members who have blocked the viewer, or whom the viewer has blocked. Those whom the viewer may
 * remove from the group stay in the list, because they are removed there.
 */
function visibleMembers(world: World, me: Player | undefined, group: Group) {
  return [...group.members].filter(
    ([player_id, role]) => isVisibleTo(world, me, player_id) || mayRemove(group, me, role),
  )
}

type MemberId = { group_id: string; player_id: string }

export function roleIn({ members }: Group, player_id: string | undefined): Role | undefined {
  return members.get(player_id ?? '')
}

/** Only members get the invite code. */
export function groupRecord(world: World, group: Group, viewer: Player | undefined) {
  const { group_id, name, description, visibility, standings_enabled } = group
  const role = roleIn(group, viewer?.player_id)
  return {
    group_id,
    name,
    description,
    visibility,
    standings_enabled,
    invite_code: role ? group.invite_code : null,
    viewer_role: role ?? null,
    role,
    member_count: visibleMembers(world, viewer, group).length,
    engagement_count: contestsOf(world, group, viewer?.player_id).length,
    image_url: null,
  }
}

/** Returns the record of a private group for players who aren't members. It hides the name. */
export function nonMemberRecord({ group_id, visibility }: Group) {
  return { group_id, name: '', visibility, viewer_role: null }
}

function requireRoleOf({ members }: Group, player_id: string): Role {
  const role = members.get(player_id)
  if (!role) throw new Refusal(404, 'That player is not in this group.')
  return role
}

function newCode(world: World): string {
  const code = Array.from(
    { length: CODE_LENGTH },
    () => CODE_LETTERS[randomInt(CODE_LETTERS.length)],
  ).join('')
  const isTaken = [...socialIn(world).groups.values()].some(group => group.invite_code === code)
  return isTaken ? newCode(world) : code
}
