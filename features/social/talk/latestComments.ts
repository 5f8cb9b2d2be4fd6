import type { ThreadComment } from '@quorvex/api'

const DAY_MS = 24 * 3_600_000
const MAX_COMMENTS = 2

/** Returns the two latest comments, the latest first. Leaves out those older than a day. */
export function latestComments(comments: ThreadComment[], now = Date.now()): ThreadComment[] {
  return comments
    .filter(({ created_at }) => now - Date.parse(created_at) <= DAY_MS)
    .sort((one, other) => Date.parse(other.created_at) - Date.parse(one.created_at))
    .slice(0, MAX_COMMENTS)
}
