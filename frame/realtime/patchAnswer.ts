import type { QueryClient, QueryKey } from '@tanstack/react-query'

/** Changes a cached answer, which stays as old as it was: what else it holds is still read anew. */
export function patchAnswer<Answer>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (answer: Answer) => Answer,
) {
  const before = queryClient.getQueryState<Answer>(queryKey)
  if (!before?.data) return
  const after = change(before.data)
  if (after === before.data) return
  queryClient.setQueryData<Answer>(queryKey, after, {
    updatedAt: before.isInvalidated ? 0 : before.dataUpdatedAt,
  })
}
