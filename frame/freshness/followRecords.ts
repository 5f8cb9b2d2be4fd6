import { nextOf } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import {
  focusManager,
  type Query,
  type QueryCacheNotifyEvent,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query'
import { readAnew, recordOf, recordsWhere } from './marking'
import { nowAndThen } from './nowAndThen'
import { RECORDS, type RecordName } from './records'
import { refresh } from './refresh'

/** How often visible records are polled, if not all their changes are pushed. */
const READ_AGAIN_MS = 30_000

/**
 * How long after a scheduled change a record is refetched. The first refetch may come too early, because the
 * service's clock may be a few seconds behind ours.
 */
const CHANGED_MS = [1_000, 6_000]

/**
 * Watches the cache and refetches records: when another record that they depend on changes, when
 * they may have missed pushes, and at regular intervals if not all their changes are pushed.
 * While the service can't push to the player, the records that need those pushes are polled too.
 * Returns a function that stops all this.
 */
export function followRecords(
  queryClient: QueryClient,
  isLineUp: () => boolean = () => true,
): () => void {
  const answers = new WeakMap<Query, unknown>()
  /**
   * Queries that may have missed pushes. Only visible pages join the socket rooms, and no page has shown
   * these queries for the whole time since their latest fetch began.
   */
  const unheard = new WeakSet<Query>()

  const followersOf = (name: RecordName) => recordsWhere(row => row.follows?.includes(name))
  const ofBusy = new Map(
    [...recordsWhere(row => row.isBusy)].map(name => [
      name,
      nowAndThen(() => void readAnew(queryClient, followersOf(name))),
    ]),
  )

  const tellFollowers = (name: RecordName, query: Query, isOurs: boolean | undefined) => {
    const before = answers.get(query)
    const { data } = query.state
    answers.set(query, data)
    // The first response is not a change, but data that the app itself has put into the cache is one.
    if (data === before || (before === undefined && !isOurs)) return
    // Once a game or contest has ended, its record isn't polled any more, nor are the records that were
    // polled with it. They need one last refetch, because they may still show an earlier state.
    const hasEnded = isLive(name, before) && !isLive(name, data)
    const readNowAndThen = !hasEnded && ofBusy.get(name)
    if (readNowAndThen) return readNowAndThen()
    const alike = hasEnded ? sharingStateOf(new Set([name])) : []
    const changed = new Set([...followersOf(name), ...alike])
    if (changed.size > 0) void readAnew(queryClient, changed)
  }

  const looks = new Map<Query, ReturnType<typeof setTimeout>>()
  /**
   * Schedules a refetch for right after the next of these times. If that is further away than the next poll,
   * the poll's response will schedule it.
   */
  const lookWhenChanged = (query: Query, moments: DateValue[] = []) => {
    clearTimeout(looks.get(query))
    looks.delete(query)
    const now = serviceTime().getTime()
    const due = moments.flatMap(moment => CHANGED_MS.map(afterMs => timeOf(moment) + afterMs))
    const restMs = nextOf(due, now) - now
    if (restMs > READ_AGAIN_MS) return
    const look = () => {
      looks.delete(query)
      if (query.isActive()) void refresh(queryClient, query.queryKey)
    }
    looks.set(query, setTimeout(look, restMs))
  }

  const receive = (event: QueryCacheNotifyEvent) => {
    const { query } = event
    const name = recordOf(query.queryKey)
    if (!name) return
    const row = RECORDS[name]
    if (event.type === 'updated' && event.action.type === 'fetch') {
      if (query.isActive()) unheard.delete(query)
      else unheard.add(query)
    }
    if (event.type === 'updated' && event.action.type === 'success') {
      tellFollowers(name, query, event.action.manual)
      lookWhenChanged(query, row.changesAt?.(query.state.data as never))
      const isOlderThanPushes = row.line === 'rooms' && unheard.has(query) && !event.action.manual
      if (isOlderThanPushes) void refresh(queryClient, query.queryKey)
    }
    // The page has left its socket rooms too. The player may return while the cached data still counts as
    // fresh, although pushes were missed.
    if (event.type === 'observerRemoved' && row.line === 'rooms' && !query.isActive()) {
      query.invalidate()
      unheard.add(query)
    }
  }

  const stop = queryClient.getQueryCache().subscribe(receive)
  const clock = setInterval(() => {
    if (focusManager.isFocused()) readLive(queryClient, isLineUp())
  }, READ_AGAIN_MS)
  return () => {
    stop()
    clearInterval(clock)
    for (const look of looks.values()) clearTimeout(look)
  }
}

function readLive(queryClient: QueryClient, isLineUp: boolean) {
  const shown = queryClient.getQueryCache().findAll({ type: 'active' })
  const live = new Set(shown.map(({ queryKey, state }) => liveName(queryKey, state.data)))
  // Skip queries that are still fetching: on a slow connection, one refetch
  // would follow directly on the other.
  const isMeant = (query: Query) => query.isActive() && query.state.fetchStatus === 'idle'
  const untold = isLineUp ? [] : recordsWhere(({ line }) => line === 'player')
  void readAnew(queryClient, new Set([...live, ...sharingStateOf(live), ...untold]), isMeant)
}

function liveName(queryKey: QueryKey, answer: unknown): RecordName | undefined {
  const name = recordOf(queryKey)
  return name && isLive(name, answer) ? name : undefined
}

function isLive(name: RecordName, answer: unknown): boolean {
  const { isLive } = RECORDS[name]
  return typeof isLive === 'function' && !!answer && isLive(answer as never)
}

function sharingStateOf(names: Set<RecordName | undefined>) {
  return recordsWhere(({ isLive }) => typeof isLive === 'string' && names.has(isLive))
}
