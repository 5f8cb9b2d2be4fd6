import {
  type MutationKey,
  type Query,
  type QueryCache,
  type QueryClient,
  type QueryKey,
  QueryObserver,
} from '@tanstack/react-query'
import {
  type Change,
  type PushTopic,
  RECORDS,
  type RecordKey,
  type RecordName,
  SIGNED_OUT,
} from './records'
import { refetchQuery } from './refetchQuery'
import { isTransient } from './retries'

/** Returns the name of the query's row in `RECORDS`. Signed-in players and visitors share the rows. */
export function recordNameOf(queryKey: QueryKey): RecordName | undefined {
  const [first, second] = queryKey[0] === SIGNED_OUT ? queryKey.slice(1) : queryKey
  return [`${first} ${second}`, `${first}`].find(isRecord)
}

function isRecord(name: string): name is RecordName {
  return Object.hasOwn(RECORDS, name)
}

/** Returns the names of all records whose row matches. */
export function recordsWhere(matches: (row: (typeof RECORDS)[RecordName]) => unknown) {
  return new Set(
    Object.keys(RECORDS)
      .filter(isRecord)
      .filter(name => matches(RECORDS[name])),
  )
}

/**
 * Refetches the records that a write has made stale. Resolves when those that the player's next press depends
 * on (`awaitedBy`) have been refetched, however long that takes. It doesn't wait for the others, so a list
 * that hangs never blocks a button.
 */
export async function invalidateAfterWrite(
  queryClient: QueryClient,
  change: Change,
  hasSucceeded = true,
  mutationKey: MutationKey = [],
): Promise<void> {
  const staleNames = recordsWhere(
    row => row.changedBy?.includes(change) || (!hasSucceeded && row.patchedBy?.includes(change)),
  )
  void refetchRecords(queryClient, staleNames)
  const isAwaited = isOneOf(recordsWhere(row => row.awaitedBy?.includes(change)))
  const queries = queryClient.getQueryCache().findAll({ predicate: isAwaited })
  // Matches the record that the write is about. The write waits for it even if its page is closed, because
  // the player may open the page again before the refetch ends.
  const isWrittenRecord = ({ queryKey }: Query) =>
    queryKey[0] === mutationKey[0] && mutationKey.includes(queryKey.at(-1))
  await Promise.all(
    queries.map(query =>
      query.isActive() || isWrittenRecord(query)
        ? refetchUntilDone(queryClient, query)
        : refetchQuery(queryClient, query.queryKey),
    ),
  )
}

/** How long a fetch may take, while a write waits for it, before a new fetch replaces it. */
const MAX_FETCH_MS = 8_000

/**
 * Refetches the query and retries until it succeeds or is refused, even if the player leaves the page. A
 * fetch that hangs is replaced by a new one.
 */
async function refetchUntilDone(queryClient: QueryClient, query: Query): Promise<void> {
  const stopObserving = keepActive(queryClient, query)
  const refetch = refetchQuery(queryClient, query.queryKey)
  const { state } = query
  // If the fetch has failed before, it may be waiting for its next retry. Allow for that wait, which grows
  // with each failure.
  const retryPauseMs = state.fetchFailureCount * 1_000
  const timer = setTimeout(() => {
    // An unchanged state means that the fetch hangs. Otherwise it has ended, or has failed and is being
    // retried, so leave it alone.
    const isHanging = query.state === state
    if (isHanging) query.fetch(undefined, { cancelRefetch: true }).catch(() => undefined)
  }, MAX_FETCH_MS + retryPauseMs)
  await refetch
  await waitUntilRefetched(queryClient.getQueryCache(), query)
  clearTimeout(timer)
  stopObserving()
}

/**
 * Observes the query, so that the cache treats it as if its page were still open.
 * Returns the unsubscribe function.
 */
function keepActive(queryClient: QueryClient, { options, queryKey }: Query): () => void {
  const observer = new QueryObserver(queryClient, {
    ...options,
    queryKey: queryKey as RecordKey,
    enabled: true,
    retryOnMount: false,
    refetchOnMount: false,
    refetchOnWindowFocus: false,
    refetchOnReconnect: false,
    notifyOnChangeProps: [],
  })
  return observer.subscribe(() => undefined)
}

/**
 * Resolves when the query has been refetched, when the service refuses it, or when the cache was emptied
 * because the player has signed out.
 */
function waitUntilRefetched(cache: QueryCache, query: Query): Promise<void> {
  return new Promise(resolve => {
    const check = () => {
      const { isInvalidated, error } = query.state
      const isMissing = isInvalidated && (!error || isTransient(error))
      if (isMissing && cache.get(query.queryHash) === query) return
      stop()
      resolve()
    }
    const stop = cache.subscribe(check)
    check()
  })
}

/**
 * Refetches the records that a message of the service makes stale. With a subject, such as the id of an order
 * book, only the queries with that subject in their key.
 */
export function invalidateAfterPush(queryClient: QueryClient, push: PushTopic, subject?: string) {
  const affected = recordsWhere(row => row.pushes?.includes(push))
  const matches = ({ queryKey }: Query) => subject === undefined || queryKey.includes(subject)
  void refetchRecords(queryClient, affected, matches)
}

/** Refetches the visible queries of these records and invalidates the others. */
export async function refetchRecords(
  queryClient: QueryClient,
  names: Set<RecordName | undefined>,
  matches: (query: Query) => boolean = () => true,
): Promise<void> {
  const isNamed = isOneOf(names)
  const predicate = (query: Query) => isNamed(query) && matches(query)
  const queries = queryClient.getQueryCache().findAll({ predicate })
  await Promise.all(queries.map(({ queryKey }) => refetchQuery(queryClient, queryKey)))
}

function isOneOf(names: Set<RecordName | undefined>) {
  return ({ queryKey }: Query) => {
    const name = recordNameOf(queryKey)
    return name !== undefined && names.has(name)
  }
}
