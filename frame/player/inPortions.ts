import { hashKey, type QueryFunctionContext } from '@tanstack/react-query'

/** The services take no more ids in one call. */
const MOST_IDS = 1_000

/**
 * For a query about any number of ids: asks in as many calls as that takes. When one fails the query fails, and so
 * is asked again, but whoever reads it has what the others have answered, and what was found for other lists.
 */
export async function inPortions<Id, Found>(
  ids: Id[],
  ask: (ids: Id[]) => Promise<Found[]>,
  { client, queryKey }: Pick<QueryFunctionContext, 'client' | 'queryKey'>,
): Promise<Found[]> {
  const calls = Array.from({ length: Math.ceil(ids.length / MOST_IDS) }, (_, place) =>
    ask(ids.slice(place * MOST_IDS, (place + 1) * MOST_IDS)),
  )
  const answers = await Promise.allSettled(calls)
  if (answers.some(({ status }) => status === 'rejected')) {
    const found = answers.flatMap(answer => (answer.status === 'fulfilled' ? answer.value : []))
    const kindOf = (key: readonly unknown[]) => hashKey(key.slice(0, -1))
    const lists = client.getQueriesData<Found[]>({
      predicate: query => kindOf(query.queryKey) === kindOf(queryKey),
    })
    const all = [...new Set(lists.flatMap(([, known = []]) => known)), ...found]
    client.setQueryData<Found[]>(queryKey, (known = all) => {
      const most = known.length > found.length ? known : found
      return most.length > 0 ? most : undefined
    })
  }
  return (await Promise.all(calls)).flat()
}
