import { nextTimeAfter } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { type DateValue, timeOf } from '@quorvex/ui'
import {
  focusManager,
  type Query,
  type QueryCacheNotifyEvent,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query'
import { recordNameOf, recordsWhere, refetchRecords } from './invalidation'
import { RECORDS, type RecordName } from './records'
import { refetchQuery } from './refetchQuery'
import { throttle } from './throttle'

/** How often visible records are polled, if not all their changes are pushed. */
const POLL_INTERVAL_MS = 30_000

/**
 * How long after a scheduled change a record is refetched. The first refetch may come too early, because the
 * service's clock may be a few seconds behind ours.
 */
const REFETCH_DELAYS_MS = [1_000, 6_000]

/**
 * Watches the cache and refetches records: when another record that they depend on changes, when
 * they may have missed pushes, and at regular intervals if not all their changes are pushed.
 * While the service can't push to the player, the records that need those pushes are polled too.
 * Returns a function that stops all this.
 */
export function watchRecords(
  queryClient: QueryClient,
  receivesPlayerPushes: () => boolean = () => true,
): () => void {
  const previousData = new WeakMap<Query, unknown>()
  /**
   * Queries that may have missed pushes since their latest fetch began. Their pushes only arrive while a page
   * shows them, because only visible pages join the socket rooms.
   */
  const mayHaveMissedPushes = new WeakSet<Query>()

  const dependentsOf = (name: RecordName) => recordsWhere(row => row.dependsOn?.includes(name))
  const throttledRefetches = new Map(
    [...recordsWhere(row => row.changesOften)].map(name => [
      name,
      throttle(() => void refetchRecords(queryClient, dependentsOf(name))),
    ]),
  )

  const refetchDependents = (name: RecordName, query: Query, isManual: boolean | undefined) => {
    const before = previousData.get(query)
    const { data } = query.state
    previousData.set(query, data)
    // The first response is not a change, but data that the app itself has put into the cache is one.
    if (data === before || (before === undefined && !isManual)) return
    // Once a game or contest has ended, its record isn't polled any more, nor are the records that were
    // polled with it. They need one last refetch, because they may still show an earlier state.
    const hasEnded = needsPolling(name, before) && !needsPolling(name, data)
    const throttledRefetch = !hasEnded && throttledRefetches.get(name)
    if (throttledRefetch) return throttledRefetch()
    const polledTogether = hasEnded ? recordsPolledWith(new Set([name])) : []
    const changed = new Set([...dependentsOf(name), ...polledTogether])
    if (changed.size > 0) void refetchRecords(queryClient, changed)
  }

  const scheduledRefetches = new Map<Query, ReturnType<typeof setTimeout>>()
  /**
   * Schedules a refetch for right after the next of these times. If that is further away than the next poll,
   * the poll's response will schedule it.
   */
  const scheduleRefetch = (query: Query, moments: DateValue[] = []) => {
    clearTimeout(scheduledRefetches.get(query))
    scheduledRefetches.delete(query)
    const now = serviceTime().getTime()
    const refetchTimes = moments.flatMap(moment =>
      REFETCH_DELAYS_MS.map(afterMs => timeOf(moment) + afterMs),
    )
    const delayMs = nextTimeAfter(refetchTimes, now) - now
    if (delayMs > POLL_INTERVAL_MS) return
    const refetch = () => {
      scheduledRefetches.delete(query)
      if (query.isActive()) void refetchQuery(queryClient, query.queryKey)
    }
    scheduledRefetches.set(query, setTimeout(refetch, delayMs))
  }

  const handleCacheEvent = (event: QueryCacheNotifyEvent) => {
    const { query } = event
    const name = recordNameOf(query.queryKey)
    if (!name) return
    const row = RECORDS[name]
    if (event.type === 'updated' && event.action.type === 'fetch') {
      if (query.isActive()) mayHaveMissedPushes.delete(query)
      else mayHaveMissedPushes.add(query)
    }
    if (event.type === 'updated' && event.action.type === 'success') {
      refetchDependents(name, query, event.action.manual)
      scheduleRefetch(query, row.changesAt?.(query.state.data as never))
      const mayBeOutdated =
        row.pushSource === 'rooms' && mayHaveMissedPushes.has(query) && !event.action.manual
      if (mayBeOutdated) void refetchQuery(queryClient, query.queryKey)
    }
    // When no page shows the query any more, its pushes no longer arrive. So invalidate the data, which could
    // otherwise still count as fresh when the player returns.
    if (event.type === 'observerRemoved' && row.pushSource === 'rooms' && !query.isActive()) {
      query.invalidate()
      mayHaveMissedPushes.add(query)
    }
  }

  const stop = queryClient.getQueryCache().subscribe(handleCacheEvent)
  const pollTimer = setInterval(() => {
    if (focusManager.isFocused()) pollRecords(queryClient, receivesPlayerPushes())
  }, POLL_INTERVAL_MS)
  return () => {
    stop()
    clearInterval(pollTimer)
    for (const timer of scheduledRefetches.values()) clearTimeout(timer)
  }
}

function pollRecords(queryClient: QueryClient, receivesPlayerPushes: boolean) {
  const visibleQueries = queryClient.getQueryCache().findAll({ type: 'active' })
  const polledNames = new Set(
    visibleQueries.map(({ queryKey, state }) => polledNameOf(queryKey, state.data)),
  )
  // Skip queries that are still fetching. Otherwise, on a slow connection, a second refetch would follow
  // directly after the first.
  const isIdle = (query: Query) => query.isActive() && query.state.fetchStatus === 'idle'
  const recordsMissingPushes = receivesPlayerPushes
    ? []
    : recordsWhere(({ pushSource }) => pushSource === 'player')
  void refetchRecords(
    queryClient,
    new Set([...polledNames, ...recordsPolledWith(polledNames), ...recordsMissingPushes]),
    isIdle,
  )
}

function polledNameOf(queryKey: QueryKey, data: unknown): RecordName | undefined {
  const name = recordNameOf(queryKey)
  return name && needsPolling(name, data) ? name : undefined
}

function needsPolling(name: RecordName, data: unknown): boolean {
  const { isPolled } = RECORDS[name]
  return typeof isPolled === 'function' && !!data && isPolled(data as never)
}

function recordsPolledWith(names: Set<RecordName | undefined>) {
  return recordsWhere(({ isPolled }) => typeof isPolled === 'string' && names.has(isPolled))
}
