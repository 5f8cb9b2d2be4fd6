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

/** The row of a query, whoever reads it: a player, or a visitor. */
export function recordOf(queryKey: QueryKey): RecordName | undefined {
  const [first, second] = queryKey[0] === SIGNED_OUT ? queryKey.slice(1) : queryKey
  return [`${first} ${second}`, `${first}`].find(isRecord)
}

function isRecord(name: string): name is RecordName {
  return Object.hasOwn(RECORDS, name)
}

/** The records whose row says so. */
export function recordsWhere(isMeant: (row: (typeof RECORDS)[RecordName]) => unknown) {
  return new Set(
    Object.keys(RECORDS)
      .filter(isRecord)
      .filter(name => isMeant(RECORDS[name])),
  )
}

/**
 * Marks what a write of the player has changed. Ends when what the next press is about has been read anew, however long
 * that takes. Anything else follows when it can: a list that hangs holds up no button.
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
  // Whoever has left its page may be back before the read.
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

/** Whoever has pressed waits for no single read longer than this. */
const PATIENCE_MS = 8_000

/** A read that fails is repeated, also once the player has left its page. One that hangs gives way to the next. */
async function readToItsEnd(queryClient: QueryClient, query: Query): Promise<void> {
  const leave = keepInSight(queryClient, query)
  const reading = refresh(queryClient, query.queryKey)
  const { state } = query
  // After each failure the next try leaves a second later still.
  const restMs = state.fetchFailureCount * 1_000
  const late = setTimeout(() => {
    // Otherwise something has come of it: another try may have only just left.
    const hangs = query.state === state
    if (hangs) query.fetch(undefined, { cancelRefetch: true }).catch(() => undefined)
  }, PATIENCE_MS + restMs)
  await reading
  await hasEnded(queryClient.getQueryCache(), query)
  clearTimeout(late)
  leave()
}

/** To the cache it is as if the page were still open. */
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

/** It has come, the service refuses it, or its player has gone. */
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

/** Marks what the service's news has changed; with a subject, only the record that is about it. */
export function markTold(queryClient: QueryClient, news: News, subject?: string) {
  const told = recordsWhere(row => row.news?.includes(news))
  const isMeant = ({ queryKey }: Query) => subject === undefined || queryKey.includes(subject)
  void readAnew(queryClient, told, isMeant)
}

/** Reads what the screen shows of these records, and marks the rest. */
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
