import type { QueryFunctionContext } from '@tanstack/react-query'

/**
 * Fetches records by id, for a query whose key ends with the ids. If that fails, the query gets the records
 * that are cached for other lists of ids, but still counts as failed, so that it is retried.
 */
export async function keepingKnown<Found>(
  ask: () => Promise<Found[]>,
  { client, queryKey }: Pick<QueryFunctionContext, 'client' | 'queryKey'>,
): Promise<Found[]> {
  try {
    return await ask()
  } catch (failure) {
    const lists = client.getQueriesData<Found[]>({ queryKey: queryKey.slice(0, -1) as never })
    const known = [...new Set(lists.flatMap(([, found = []]) => found))]
    if (known.length > 0) client.setQueryData<Found[]>(queryKey, (found = known) => found)
    throw failure
  }
}
