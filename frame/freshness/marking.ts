import { ownTurn } from '@quorvex/frame/dates'
import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { type Change, type News, RECORDS, type RecordName, SIGNED_OUT } from './records'
import { refresh } from './refresh'

/** Within this time everybody has read what is pushed … */
const PUSHED_FIRST_MS = 3_000
/** … and within this time after it, the rest. */
const LAST_MS = 12_000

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
 * Marks what a write of the player has changed. Ends when those records have been read anew which the next
 * press is about: anything else follows when it can, and a list that hangs holds up no button.
 */
export async function markChanged(
  queryClient: QueryClient,
  change: Change,
  isAnswered = true,
): Promise<void> {
  const changed = recordsWhere(
    row => row.changes?.includes(change) || (!isAnswered && row.patchedBy?.includes(change)),
  )
  const awaited = recordsWhere(row => row.changes?.includes(change) && row.isAwaited)
  for (const name of awaited) changed.delete(name)
  void queryClient.invalidateQueries({ predicate: isAmong(changed) })
  await queryClient.invalidateQueries({ predicate: isAmong(awaited) })
}

/**
 * What thousands look at may change many times a second. The first news of it counts at once; after that the
 * record rests for a second, then for two, and while there is more news in the end for so long: each time
 * with a turn of its own, that may last as long again.
 */
const LONGEST_RESTS_MS: Partial<Record<News, number>> = {
  orderbook: 1_000,
  thread: 3_000,
  contest: 10_000,
  contestListed: 10_000,
  gameListed: 10_000,
}

const FIRST_REST_MS = 1_000

/** The records that rest, and whether there has been news of them meanwhile. */
const resting = new WeakMap<Query, boolean>()

type Telling = {
  /** The push holds what is new of its subject: records that take it from there know it already. */
  isHeld?: boolean
  /** It matters to all, so no record rests. */
  isUrgent?: boolean
}

/** Marks what the service's news has changed; with a subject, only the record that is about it. */
export function markTold(
  queryClient: QueryClient,
  news: News,
  subject?: string,
  { isHeld = false, isUrgent = false }: Telling = {},
) {
  const isTold = isAmong(
    recordsWhere(row => row.news?.includes(news) && !(isHeld && row.takesPushes)),
  )
  const predicate = (query: Query) =>
    isTold(query) && (subject === undefined || query.queryKey.includes(subject))
  for (const query of queryClient.getQueryCache().findAll({ predicate })) {
    readAtItsPace(queryClient, query, isUrgent ? 0 : LONGEST_RESTS_MS[news])
  }
}

function readAtItsPace(
  queryClient: QueryClient,
  query: Query,
  longestRestMs = 0,
  restMs = Math.min(FIRST_REST_MS, longestRestMs),
) {
  if (longestRestMs > 0 && resting.has(query)) {
    resting.set(query, true)
    return
  }
  void refresh(queryClient, query.queryKey)
  // What nobody looks at is only marked.
  if (longestRestMs === 0 || !query.isActive()) return
  resting.set(query, false)
  const endRest = () => {
    const isDue = resting.get(query)
    resting.delete(query)
    const nextRestMs = Math.min(restMs * 2, longestRestMs)
    if (isDue) readAtItsPace(queryClient, query, longestRestMs, nextRestMs)
  }
  setTimeout(endRest, restMs + ownTurn(restMs))
}

/** Reads what the screen shows of these records, and marks the rest. */
export async function readAnew(
  queryClient: QueryClient,
  names: Set<RecordName>,
  isMeant: (query: Query) => boolean = () => true,
): Promise<void> {
  const isNamed = isAmong(names)
  const predicate = (query: Query) => isNamed(query) && isMeant(query)
  const meant = queryClient.getQueryCache().findAll({ predicate })
  await Promise.all(meant.map(({ queryKey }) => refresh(queryClient, queryKey)))
}

/** Does the same after an outage, of which everybody else has learnt in the same instant. */
export function readInTurn(queryClient: QueryClient, names: Set<RecordName>) {
  for (const name of names) {
    setTimeout(() => void readAnew(queryClient, new Set([name])), turnOf(name))
  }
}

/** How long a record waits when everybody reads it at once: what no push tells comes last. */
export function turnOf(name: RecordName): number {
  return RECORDS[name].line === 'outage'
    ? PUSHED_FIRST_MS + ownTurn(LAST_MS)
    : ownTurn(PUSHED_FIRST_MS)
}

function isAmong(names: Set<RecordName>) {
  return ({ queryKey }: Query) => {
    const name = recordOf(queryKey)
    return name !== undefined && names.has(name)
  }
}
