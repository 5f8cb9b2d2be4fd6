import type { Id, ThreadComment, ThreadPage } from '@quorvex/api'

/** The part of a thread that has been loaded. */
export type Thread = {
  /** The newest first. */
  comments: Comment[]
  /** The number of all comments, loaded or not. */
  count: number
  /** The cursor of the next page of older comments. */
  next?: string | null
}

/** Comments that the player has just posted are marked: they have no real id until the next refetch. */
export type Comment = ThreadComment & { isJustPosted?: true }

/** If there are more new comments than this, the older ones that were loaded are discarded. */
const MAX_NEW = 100

/**
 * Loads the newest page, then older ones until they reach the comments loaded before. Those are kept. An
 * infinite query would refetch every page instead. For each new comment at the top, it would also drop one
 * at the end, where the player may be reading.
 */
export async function refetchNewest(
  read: (cursor?: string) => Promise<ThreadPage>,
  getKnown: () => Thread | undefined,
): Promise<Thread> {
  let page = await read()
  const count = page.thread?.comment_count ?? 0
  let comments = page.items ?? []
  for (;;) {
    // Look this up after each response: older comments may have been loaded in the meantime.
    const known = getKnown() ?? { comments: [], count: 0 }
    const below = commentsBelow(comments, known)
    const unread = known.count - known.comments.length
    if (below.length > 0 && count - comments.length === below.length + unread) {
      return { comments: [...comments, ...below], count, next: known.next }
    }
    const hasTooManyNew = comments.length >= known.comments.length + MAX_NEW
    if (below.length === 0 || hasTooManyNew || !page.next_cursor) {
      return { comments, count, next: page.next_cursor }
    }
    page = await read(page.next_cursor)
    comments = appendWithoutDuplicates(comments, page.items)
  }
}

function commentsBelow(comments: Comment[], known: Thread): Comment[] {
  const last = Date.parse(comments.at(-1)?.created_at ?? '')
  return appendWithoutDuplicates(comments, known.comments)
    .slice(comments.length)
    .filter(({ created_at, isJustPosted }) => !isJustPosted && Date.parse(created_at) <= last)
}

/** Appends comments without adding duplicates. */
function appendWithoutDuplicates(comments: Comment[], more: Comment[] = []): Comment[] {
  const ids = new Set(comments.map(({ comment_id }) => String(comment_id)))
  return [...comments, ...more.filter(({ comment_id }) => !ids.has(String(comment_id)))]
}

export function withOlder(thread: Thread, { items, next_cursor }: ThreadPage): Thread {
  return { ...thread, comments: appendWithoutDuplicates(thread.comments, items), next: next_cursor }
}

/** Creates the comment that is shown after posting, until the refetch returns the real one. */
export function createOwnComment(
  author_player_id: Id,
  body: string,
  before: Thread | undefined,
): Comment {
  const newest = Date.parse(before?.comments[0]?.created_at ?? '') || 0
  // If the device's clock is slow, the comment must still be the newest.
  const created_at = new Date(Math.max(Date.now(), newest + 1)).toISOString()
  return {
    comment_id: `said ${created_at}`,
    author_player_id,
    body,
    created_at,
    isJustPosted: true,
  }
}

/** Adds the player's own comment at the top, unless a refetch has loaded it since `before`. */
export function withOwnComment(thread: Thread, own: Comment, before: Thread | undefined): Thread {
  const known = before?.comments ?? []
  const arrived = appendWithoutDuplicates(known, thread.comments).slice(known.length)
  const hasArrived = arrived.some(
    ({ author_player_id, body }) =>
      String(author_player_id) === String(own.author_player_id) && body === own.body,
  )
  if (hasArrived) return thread
  return { ...thread, comments: [own, ...thread.comments], count: thread.count + 1 }
}

export function withoutComment(thread: Thread, id: Id): Thread {
  const comments = thread.comments.filter(({ comment_id }) => comment_id !== id)
  return { ...thread, comments, count: thread.count - (thread.comments.length - comments.length) }
}

export type Reaction = { commentId: Id; isLiked: boolean }

export function withReaction(thread: Thread, { commentId, isLiked }: Reaction): Thread {
  const react = (comment: Comment): Comment => {
    const { comment_id, viewer_reacted = false, reaction_count = 0 } = comment
    if (comment_id !== commentId || viewer_reacted === isLiked) return comment
    return {
      ...comment,
      viewer_reacted: isLiked,
      reaction_count: Math.max(0, reaction_count + (isLiked ? 1 : -1)),
    }
  }
  return { ...thread, comments: thread.comments.map(react) }
}
