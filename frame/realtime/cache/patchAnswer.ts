import type { QueryClient, QueryKey } from '@tanstack/react-query'

/** Changes a cached answer, which stays as old as it was: what else it holds is still read anew. */
export function patchAnswer<Answer>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (answer: Answer) => Answer,
  /** Changed when nothing has been read yet; without it nothing is written then. */
  unread?: Answer,
) {
  const before = queryClient.getQueryState<Answer>(queryKey)
  const answer = before?.data ?? unread
  if (!answer) return
  const after = change(answer)
  if (after === answer) return
  queryClient.setQueryData<Answer>(queryKey, after, {
    updatedAt: before && !before.isInvalidated ? before.dataUpdatedAt : 0,
  })
}
