import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import type { RecordKey } from './records'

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
  queryClient.setQueryData<Answer>(queryKey, after, { updatedAt: before?.dataUpdatedAt ?? 0 })
  if (before?.isInvalidated) queryClient.getQueryCache().find({ queryKey })?.invalidate()
}

/**
 * Puts what the player has just done into a record. A read that is under way may have left before, and doesn't take it
 * back: the change is made in its answer, too.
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

/** The same in every record whose key begins so. */
export function bringInAll<Answer>(
  queryClient: QueryClient,
  queryKey: RecordKey,
  change: (answer: Answer) => Answer,
) {
  const records = queryClient.getQueryCache().findAll({ queryKey })
  for (const record of records) bringIn(queryClient, record.queryKey, change)
}

/** After the player's first one nobody knows any more that there are none: until the next read the list is missing, not empty. */
export function forgetNone(queryClient: QueryClient, queryKey: QueryKey) {
  void queryClient.resetQueries({ queryKey, predicate: isEmpty })
}

/** An answer holds one list, in pages or whole. */
function isEmpty({ state: { data } }: Query): boolean {
  const { pages = [data] } = Object(data)
  const lists = pages.flatMap((page: unknown) => Object.values(Object(page)).filter(Array.isArray))
  return data !== undefined && lists.flat().length === 0
}
