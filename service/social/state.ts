import { defineState, type World } from '@quorvex/service/world'

export type Comment = {
  comment_id: string
  /** The key of the comment's thread, such as "contest team:100123". */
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
  /** The members' roles, in the order in which they joined. */
  members: Map<string, Role>
  /** Players who were removed. They can't join again. */
  removed: Set<string>
  /** Keys of the contests that were added to the group, newest first. */
  engagements: string[]
}

type Report = { by: string; target_type: string; target_id: string; reason: string }

type SocialState = {
  /** The comments of each thread, oldest first. */
  threads: Map<string, Comment[]>
  comments: Map<string, Comment>
  posts: Post[]
  /** Orders that players hide from others. */
  hiddenOrders: Set<string>
  groups: Map<string, Group>
  reports: Report[]
}

export const socialIn: (world: World) => SocialState = defineState(() => ({
  threads: new Map(),
  comments: new Map(),
  posts: [],
  hiddenOrders: new Set(),
  groups: new Map(),
  reports: [],
}))
