/*
 * Connects the pure functions of `thread.ts` to the query cache and to the service. One cached
 * `Thread` holds all comments loaded so far: `useThread` fills it, `useOlderComments` extends it
 * at the end, and posting or deleting patches it after the service has answered. Reactions are
 * different, as they show before the answer.
 */
import { type AnchorType, addComment, deleteComment, getThread, type Id, react } from '@quorvex/api'
import { patchCachedData, patchQuery } from '@quorvex/frame/freshness'
import { useViewerKey } from '@quorvex/frame/player'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { usePendingWrites, useWrite, useWriteKey } from '@quorvex/frame/writes'
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { socialKeys } from '../socialKeys'
import { useOptimisticChoice } from '../useOptimisticChoice'
import {
  createOwnComment,
  type Reaction,
  refetchNewest,
  type Thread,
  withOlder,
  withOwnComment,
  withoutComment,
  withReaction,
} from './thread'

/** The comments of a thread that have been loaded so far, the newest first. */
export function useThread(type: AnchorType, key: string | undefined) {
  const queryClient = useQueryClient()
  const { ready } = useApi()
  const queryKey = useViewerKey(socialKeys.thread(type, key))
  // Reactions whose requests are still running. They are laid over the data below and not written
  // to the cache here.
  const unanswered = usePendingWrites<Reaction>(socialKeys.thread(type, key))
  const thread = useQuery({
    ...FEED_QUERY_OPTIONS,
    queryKey,
    // The cached thread is passed as a function, not as a value, because older comments may be
    // added to it while pages are being read.
    queryFn: () =>
      refetchNewest(
        cursor => getThread(type, key ?? '', { cursor }),
        () => queryClient.getQueryData<Thread>(queryKey),
      ),
    enabled: ready && Boolean(key),
    staleTime: 15_000,
    meta: { silent: true },
  })
  // `withReaction` changes nothing if the comment already has the wanted state, so a refetch that
  // includes the reaction doesn't count it twice: 4 likes become 5 here, and 5 stay 5 once
  // `viewer_reacted` is true.
  return { ...thread, data: thread.data && unanswered.reduce(withReaction, thread.data) }
}

/** Loads the next page of older comments, only when `fetchNextPage` is called. It's never refetched. */
export function useOlderComments(type: AnchorType, key: string, next: Thread['next']) {
  const queryClient = useQueryClient()
  const threadKey = useViewerKey(socialKeys.thread(type, key))
  const page = useQuery({
    queryKey: useViewerKey(socialKeys.olderComments(type, key)),
    // The page goes into the thread's own cache entry. This query only supplies the loading and
    // error states, and returns null because a query function must not return undefined.
    queryFn: async () => {
      const older = await getThread(type, key, { cursor: next ?? undefined })
      // Ignore the page if the thread was reset to its newest comments in the meantime.
      patchCachedData<Thread>(queryClient, threadKey, thread =>
        thread.next === next ? withOlder(thread, older) : thread,
      )
      return null
    },
    enabled: false,
    gcTime: 0,
    meta: { silent: true },
  })
  return {
    hasNextPage: Boolean(next),
    isFetchingNextPage: page.isFetching,
    isFetchNextPageError: page.isError,
    fetchNextPage: page.refetch,
  }
}

/**
 * The comment appears only after the service has accepted it. Until a refetch brings the real one,
 * a substitute with a made-up id stands at the top.
 */
export function useAddComment(type: AnchorType, key: string) {
  const queryClient = useQueryClient()
  const { playerId = '' } = useApi()
  const queryKey = socialKeys.thread(type, key)
  return useWrite({
    mutationFn: ({ body, parentId }: { body: string; parentId?: Id }) =>
      addComment(type, key, body, parentId),
    itemOf: () => key,
    mutationKey: useWriteKey(socialKeys.comments(type, key)),
    onMutate: () => queryClient.getQueryData<Thread>(queryKey),
    onSuccess: (_answer, { body }, before) => {
      const own = createOwnComment(playerId, body, before)
      patchQuery<Thread>(queryClient, queryKey, thread => withOwnComment(thread, own, before))
    },
    meta: { changes: 'comment', errorTitle: 'Could not post that' },
  })
}

export function useDeleteComment(type: AnchorType, key: string) {
  const queryClient = useQueryClient()
  return useWrite({
    // `withoutComment` compares ids strictly, so pass `comment_id` as it came from the service,
    // not converted to a string.
    mutationFn: (commentId: Id) => deleteComment(commentId),
    itemOf: commentId => commentId,
    onSuccess: (_answer, commentId) =>
      patchQuery<Thread>(queryClient, socialKeys.thread(type, key), thread =>
        withoutComment(thread, commentId),
      ),
    meta: { changes: 'comment', success: 'Comment deleted', errorTitle: 'Could not delete that' },
  })
}

/** If a request fails, the reaction disappears again without an error message. */
export function useReactToComment(type: AnchorType, key: string) {
  return useOptimisticChoice({
    // Sending null takes the like back.
    mutationFn: ({ commentId, isLiked }: Reaction) =>
      react('comment', commentId, isLiked ? 'like' : null),
    itemOf: ({ commentId }) => commentId,
    queryKey: socialKeys.thread(type, key),
    applyChoice: withReaction,
    meta: { changes: 'reaction', silent: true },
  })
}
