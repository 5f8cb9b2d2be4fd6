import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import type { RecordKey } from './records'

/** Changes a cached response, but keeps its age, so that the rest of it is still refetched in time. */
export function patchAnswer<Answer>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (answer: Answer) => Answer,
  /** The value to change if nothing is cached yet. Without it, nothing is written in that case. */
  unread?: Answer,
) {
  const before = queryClient.getQueryState<Answer>(queryKey)
  const answer = before?.data ?? unread
  if (!answer) return
  const after = change(answer)
  if (after === answer) return
  queryClient.setQueryData<Answer>(queryKey, after, { updatedAt: before?.dataUpdatedAt ?? 0 })
  if (before?.isInvalidated) queryClient.getQueryCache().find({ queryKey })?.invalidate()
}

/**
 * Applies a change to a cached record, such as the result of a write or a push. If a fetch is in flight, it
 * may return data from before the change, so the change is applied to its response too.
 */
export function bringIn<Answer>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (answer: Answer) => Answer,
  unread?: Answer,
) {
  const bring = () => patchAnswer(queryClient, queryKey, change, unread)
  bring()
  const underWay = queryClient.getQueryCache().find({ queryKey })?.promise
  underWay?.then(bring, () => undefined)
}

/** Does the same for every record whose key begins with this one. */
export function bringInAll<Answer>(
  queryClient: QueryClient,
  queryKey: RecordKey,
  change: (answer: Answer) => Answer,
) {
  const records = queryClient.getQueryCache().findAll({ queryKey })
  for (const record of records) bringIn(queryClient, record.queryKey, change)
}

/**
 * Resets a list that is cached as empty, because the player has just created or joined something
 * that belongs there. Until the refetch succeeds, the page shows the list as loading or failed
 * instead of claiming that it is empty.
 */
export function forgetNone(queryClient: QueryClient, queryKey: QueryKey) {
  void queryClient.resetQueries({ queryKey, predicate: isEmpty })
}

/** Whether a response contains no items. Every response contains one list, either whole or in pages. */
function isEmpty({ state: { data } }: Query): boolean {
  const { pages = [data] } = Object(data)
  const lists = pages.flatMap((page: unknown) => Object.values(Object(page)).filter(Array.isArray))
  return data !== undefined && lists.flat().length === 0
}
