import {
  type MutationKey,
  type Query,
  type QueryCache,
  type QueryClient,
  type QueryKey,
  QueryObserver,
} from '@tanstack/react-query'
import { mayPass } from './missing'
import {
  type Change,
  type News,
  RECORDS,
  type RecordKey,
  type RecordName,
  SIGNED_OUT,
} from './records'
import { refresh } from './refresh'

/** Returns the name of the query's row in `RECORDS`. Signed-in players and visitors share the rows. */
export function recordOf(queryKey: QueryKey): RecordName | undefined {
  const [first, second] = queryKey[0] === SIGNED_OUT ? queryKey.slice(1) : queryKey
  return [`${first} ${second}`, `${first}`].find(isRecord)
}

function isRecord(name: string): name is RecordName {
  return Object.hasOwn(RECORDS, name)
}

/** Returns the names of all records whose row matches. */
export function recordsWhere(isMeant: (row: (typeof RECORDS)[RecordName]) => unknown) {
  return new Set(
    Object.keys(RECORDS)
      .filter(isRecord)
      .filter(name => isMeant(RECORDS[name])),
  )
}

/**
 * Refetches the records that a write has made stale. Resolves when those that the player's next press depends
 * on (`awaitedBy`) have been refetched, however long that takes. It doesn't wait for the others, so a list
 * that hangs never blocks a button.
 */
export async function markChanged(
  queryClient: QueryClient,
  change: Change,
  isAnswered = true,
  mutationKey: MutationKey = [],
): Promise<void> {
  const changed = recordsWhere(
    row => row.changes?.includes(change) || (!isAnswered && row.patchedBy?.includes(change)),
  )
  void readAnew(queryClient, changed)
  const awaited = isAmong(recordsWhere(row => row.awaitedBy?.includes(change)))
  const meant = queryClient.getQueryCache().findAll({ predicate: awaited })
  // Matches the record that the write is about. The write waits for it even if its page is closed, because
  // the player may open the page again before the refetch ends.
  const isAbout = ({ queryKey }: Query) =>
    queryKey[0] === mutationKey[0] && mutationKey.includes(queryKey.at(-1))
  await Promise.all(
    meant.map(query =>
      query.isActive() || isAbout(query)
        ? readToItsEnd(queryClient, query)
        : refresh(queryClient, query.queryKey),
    ),
  )
}

/** How long a fetch may take, while a write waits for it, before a new fetch replaces it. */
const PATIENCE_MS = 8_000

/**
 * Refetches the query and retries until it succeeds or is refused, even if the player leaves the page. A
 * fetch that hangs is replaced by a new one.
 */
async function readToItsEnd(queryClient: QueryClient, query: Query): Promise<void> {
  const leave = keepInSight(queryClient, query)
  const reading = refresh(queryClient, query.queryKey)
  const { state } = query
  // A fetch that has failed before is now in the pause before its retry, which is longer after each failure.
  const restMs = state.fetchFailureCount * 1_000
  const late = setTimeout(() => {
    // If the state has changed, the fetch has ended or failed, and another
    // attempt may only just have started.
    const hangs = query.state === state
    if (hangs) query.fetch(undefined, { cancelRefetch: true }).catch(() => undefined)
  }, PATIENCE_MS + restMs)
  await reading
  await hasEnded(queryClient.getQueryCache(), query)
  clearTimeout(late)
  leave()
}

/**
 * Observes the query, so that the cache treats it as if its page were still open.
 * Returns the unsubscribe function.
 */
function keepInSight(queryClient: QueryClient, { options, queryKey }: Query): () => void {
  const reader = new QueryObserver(queryClient, {
    ...options,
    queryKey: queryKey as RecordKey,
    enabled: true,
    retryOnMount: false,
    refetchOnMount: false,
    refetchOnWindowFocus: false,
    refetchOnReconnect: false,
    notifyOnChangeProps: [],
  })
  return reader.subscribe(() => undefined)
}

/**
 * Resolves when the query has been refetched, when the service refuses it, or when the cache was emptied
 * because the player has signed out.
 */
function hasEnded(cache: QueryCache, query: Query): Promise<void> {
  return new Promise(resolve => {
    const look = () => {
      const { isInvalidated, error } = query.state
      const isMissing = isInvalidated && (!error || mayPass(error))
      if (isMissing && cache.get(query.queryHash) === query) return
      stop()
      resolve()
    }
    const stop = cache.subscribe(look)
    look()
  })
}

/**
 * Refetches the records that a message of the service makes stale. With a subject, such as the id of an order
 * book, only the queries with that subject in their key.
 */
export function markTold(queryClient: QueryClient, news: News, subject?: string) {
  const told = recordsWhere(row => row.news?.includes(news))
  const isMeant = ({ queryKey }: Query) => subject === undefined || queryKey.includes(subject)
  void readAnew(queryClient, told, isMeant)
}

/** Refetches the visible queries of these records and invalidates the others. */
export async function readAnew(
  queryClient: QueryClient,
  names: Set<RecordName | undefined>,
  isMeant: (query: Query) => boolean = () => true,
): Promise<void> {
  const isNamed = isAmong(names)
  const predicate = (query: Query) => isNamed(query) && isMeant(query)
  const meant = queryClient.getQueryCache().findAll({ predicate })
  await Promise.all(meant.map(({ queryKey }) => refresh(queryClient, queryKey)))
}

function isAmong(names: Set<RecordName | undefined>) {
  return ({ queryKey }: Query) => {
    const name = recordOf(queryKey)
    return name !== undefined && names.has(name)
  }
}
