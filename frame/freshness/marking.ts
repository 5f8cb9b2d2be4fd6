import { within } from '@quorvex/platform/pause'
import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { type Change, type News, RECORDS, type RecordName, SIGNED_OUT } from './records'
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

/** So long a press waits for what it changed: that shows when it comes. */
const LONGEST_READ_MS = 3_000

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
  // Only a record that has been read can be begun anew: a first read may have left before the change.
  void readAnew(
    queryClient,
    changed,
    ({ state }) => state.data === undefined && state.fetchStatus === 'fetching',
  )
  const awaited = recordsWhere(row => row.changes?.includes(change) && row.isAwaited)
  for (const name of awaited) changed.delete(name)
  void queryClient.invalidateQueries({ predicate: isAmong(changed) })
  await within(LONGEST_READ_MS, queryClient.invalidateQueries({ predicate: isAmong(awaited) }))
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
