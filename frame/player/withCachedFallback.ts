import type { QueryFunctionContext } from '@tanstack/react-query'

/**
 * Fetches records by id, for a query whose key ends with the ids. If that fails, the query gets the records
 * that are cached for other lists of ids, but still counts as failed, so that it is retried.
 */
export async function withCachedFallback<Item>(
  fetchRecords: () => Promise<Item[]>,
  { client, queryKey }: Pick<QueryFunctionContext, 'client' | 'queryKey'>,
): Promise<Item[]> {
  try {
    return await fetchRecords()
  } catch (failure) {
    const lists = client.getQueriesData<Item[]>({ queryKey: queryKey.slice(0, -1) as never })
    const cachedItems = [...new Set(lists.flatMap(([, items = []]) => items))]
    if (cachedItems.length > 0)
      client.setQueryData<Item[]>(queryKey, (items = cachedItems) => items)
    throw failure
  }
}
