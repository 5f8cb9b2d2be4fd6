import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import type { RecordKey } from './records'

/** Changes a cached response, but keeps its age, so that the rest of it is still refetched in time. */
export function patchCachedData<Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (data: Data) => Data,
  /** The value to change if nothing is cached yet. Without it, nothing is written in that case. */
  valueIfMissing?: Data,
) {
  const before = queryClient.getQueryState<Data>(queryKey)
  const data = before?.data ?? valueIfMissing
  if (!data) return
  const after = change(data)
  if (after === data) return
  queryClient.setQueryData<Data>(queryKey, after, { updatedAt: before?.dataUpdatedAt ?? 0 })
  if (before?.isInvalidated) queryClient.getQueryCache().find({ queryKey })?.invalidate()
}

/**
 * Applies a change to a cached record, such as the result of a write or a push. If a fetch is in flight, it
 * may return data from before the change, so the change is applied to its response too.
 */
export function patchQuery<Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  change: (data: Data) => Data,
  valueIfMissing?: Data,
) {
  const applyChange = () => patchCachedData(queryClient, queryKey, change, valueIfMissing)
  applyChange()
  const pendingFetch = queryClient.getQueryCache().find({ queryKey })?.promise
  pendingFetch?.then(applyChange, () => undefined)
}

/** Calls `patchQuery` for every cached record whose key begins with this one. */
export function patchQueries<Data>(
  queryClient: QueryClient,
  queryKey: RecordKey,
  change: (data: Data) => Data,
) {
  const queries = queryClient.getQueryCache().findAll({ queryKey })
  for (const query of queries) patchQuery(queryClient, query.queryKey, change)
}

/**
 * Resets a list that is cached as empty, because the player has just created or joined something
 * that belongs there. Until the refetch succeeds, the page shows the list as loading or failed
 * instead of claiming that it is empty.
 */
export function resetEmptyLists(queryClient: QueryClient, queryKey: QueryKey) {
  void queryClient.resetQueries({ queryKey, predicate: isEmpty })
}

/** Whether a response contains no items. Every response contains one list, either whole or in pages. */
function isEmpty({ state: { data } }: Query): boolean {
  const { pages = [data] } = Object(data)
  const lists = pages.flatMap((page: unknown) => Object.values(Object(page)).filter(Array.isArray))
  return data !== undefined && lists.flat().length === 0
}
