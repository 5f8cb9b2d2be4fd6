import type { QueryFunctionContext } from '@tanstack/react-query'

/**
 * For a query whose key ends with the ids it asks about. When nobody answers it fails, and so is asked again, but
 * whoever reads it has what was found for other lists.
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
