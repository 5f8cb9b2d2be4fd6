import {
  type AnchorType,
  addComment,
  deleteComment,
  getThread,
  type Id,
  react,
  type ThreadComment,
  type ThreadPage,
} from '@quorvex/api'
import { useAccountPages, useViewerKey } from '@quorvex/frame/player'
import { useUnanswered, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { type InfiniteData, useQueryClient } from '@tanstack/react-query'
import { useChoice } from '../choices'
import { socialKeys } from '../socialKeys'

type Thread = InfiniteData<ThreadPage>
type Reaction = { commentId: Id; on: boolean }

/** The comments, newest first. */
export function useThread(type: AnchorType, key: string | undefined) {
  const queryClient = useQueryClient()
  const viewerKey = useViewerKey(socialKeys.thread(type, key))
  const read = (cursor?: string) => getThread(type, key ?? '', { cursor })
  const unanswered = useUnanswered<Reaction>(socialKeys.thread(type, key))
  const thread = useAccountPages({
    queryKey: socialKeys.thread(type, key),
    readPage: cursor => {
      const [newest] = queryClient.getQueryData<Thread>(viewerKey)?.pages ?? []
      return cursor ? read(cursor) : readNewest(read, newest?.items?.at(-1))
    },
    isPublic: true,
    enabled: Boolean(key),
    staleTime: 15_000,
    meta: { silent: true },
  })
  return { ...thread, data: thread.data && unanswered.reduce(withReaction, thread.data) }
}

/** Whoever has so much more to read begins anew. */
const MOST_PAGES = 5

/** Reads on to the oldest comment that was there: what comes in above pushes nothing out below. */
async function readNewest(
  read: (cursor?: string) => Promise<ThreadPage>,
  oldest: ThreadComment | undefined,
): Promise<ThreadPage> {
  const page = await read()
  const items = [...(page.items ?? [])]
  let next = page.next_cursor
  for (let pages = 1; next && pages < MOST_PAGES && isBefore(oldest, items.at(-1)); pages++) {
    const older = await read(next)
    items.push(...(older.items ?? []))
    next = older.next_cursor
  }
  return { ...page, items, next_cursor: next }
}

function isBefore(one: ThreadComment | undefined, other: ThreadComment | undefined): boolean {
  return Boolean(one && other && Date.parse(one.created_at) < Date.parse(other.created_at))
}

export function useAddComment(type: AnchorType, key: string) {
  return useWrite({
    mutationFn: ({ body, parentId }: { body: string; parentId?: Id }) =>
      addComment(type, key, body, parentId),
    itemOf: () => key,
    mutationKey: useWriteKey(socialKeys.comments(type, key)),
    meta: { changes: 'comment', errorTitle: 'Could not post that' },
  })
}

export function useDeleteComment() {
  return useWrite({
    mutationFn: (commentId: Id) => deleteComment(commentId),
    itemOf: commentId => commentId,
    meta: { changes: 'comment', success: 'Comment deleted', errorTitle: 'Could not delete that' },
  })
}

/** One that fails jumps back without a word. */
export function useReactToComment(type: AnchorType, key: string) {
  return useChoice({
    mutationFn: ({ commentId, on }: Reaction) => react('comment', commentId, on ? 'like' : null),
    itemOf: ({ commentId }) => commentId,
    queryKey: socialKeys.thread(type, key),
    choose: withReaction,
    meta: { changes: 'reaction', silent: true },
  })
}

function withReaction(thread: Thread, { commentId, on }: Reaction): Thread {
  const react = (comment: ThreadComment): ThreadComment => {
    const { comment_id, viewer_reacted = false, reaction_count = 0 } = comment
    if (comment_id !== commentId || viewer_reacted === on) return comment
    return {
      ...comment,
      viewer_reacted: on,
      reaction_count: Math.max(0, reaction_count + (on ? 1 : -1)),
    }
  }
  return {
    ...thread,
    pages: thread.pages.map(page => ({ ...page, items: page.items?.map(react) })),
  }
}
