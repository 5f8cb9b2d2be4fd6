import type { GroupMember, GroupRole } from '@quorvex/api'

/** Empty or missing if the viewer isn't in the group. */
type ViewerRole = GroupRole | '' | null | undefined

export type Viewer = {
  role: ViewerRole
  /** Empty until it is known. */
  playerId: string
}

/** The text of a role's badge. Plain members have none. */
export function roleLabel(role: ViewerRole): string | undefined {
  if (!role || role === 'member') return undefined
  return role === 'owner' ? 'Owner' : 'Admin'
}

/** Whether the role may change the group's settings and add contests. */
export function isLeader(role: ViewerRole): boolean {
  return role === 'owner' || role === 'admin'
}

/** The owner manages everybody else, admins only plain members. */
export function mayManage(viewer: Viewer, member: GroupMember): boolean {
  if (viewer.playerId === '' || String(member.player_id) === viewer.playerId) return false
  return viewer.role === 'owner' || (viewer.role === 'admin' && member.role === 'member')
}
