import type { GroupMember, GroupRole } from '@quorvex/api'

/** Absent or empty for whoever isn't in the group. */
type ViewerRole = GroupRole | '' | null | undefined

export type Viewer = {
  role: ViewerRole
  /** Empty until it is known. */
  playerId: string
}

/** The badge of a role; plain members have none. */
export function roleLabel(role: ViewerRole): string | undefined {
  if (!role || role === 'member') return undefined
  return role === 'owner' ? 'Owner' : 'Admin'
}

/** Owners and admins look after the group. */
export function isLeader(role: ViewerRole): boolean {
  return role === 'owner' || role === 'admin'
}

/** The owner manages everybody else, admins only plain members. */
export function mayManage(viewer: Viewer, member: GroupMember): boolean {
  if (viewer.playerId === '' || String(member.player_id) === viewer.playerId) return false
  return viewer.role === 'owner' || (viewer.role === 'admin' && member.role === 'member')
}
