import { stateIn, type World } from '@quorvex/service/world'

export type Comment = {
  comment_id: string
  /** The thread that it stands in: "contest team:100123". */
  thread: string
  author: string
  body: string
  at: number
  likes: Set<string>
}

export type Post = { post_id: string; author: string; body: string; at: number }

export type Role = 'owner' | 'admin' | 'member'

export type Group = {
  group_id: string
  name: string
  description: string
  visibility: 'invite' | 'public'
  standings_enabled: boolean
  invite_code: string
  /** What each may do, in the order in which they came. */
  members: Map<string, Role>
  /** These can't come back by the code. */
  removed: Set<string>
  /** Keys of the contests that are run for the group, the latest first. */
  engagements: string[]
}

type Report = { by: string; target_type: string; target_id: string; reason: string }

type SocialState = {
  /** Each thread's comments, the oldest first. */
  threads: Map<string, Comment[]>
  comments: Map<string, Comment>
  posts: Post[]
  /** Orders whose players keep them to themselves. */
  hiddenOrders: Set<string>
  groups: Map<string, Group>
  reports: Report[]
}

export const socialIn: (world: World) => SocialState = stateIn(() => ({
  threads: new Map(),
  comments: new Map(),
  posts: [],
  hiddenOrders: new Set(),
  groups: new Map(),
  reports: [],
}))
