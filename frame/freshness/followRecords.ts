import { nextOf, wakeAt } from '@quorvex/frame/dates'
import type { Query, QueryCacheNotifyEvent, QueryClient } from '@tanstack/react-query'
import { readAnew, recordOf, recordsWhere, turnOf } from './marking'
import { RECORDS, type RecordName } from './records'
import { refresh } from './refresh'

/** The service's clock may be a little behind the device's. */
const CLOCKS_DIFFER_MS = 1_000

type Moments = (answer: unknown) => (string | undefined)[]

/**
 * Watches the cache for what makes a record stale there: another record that has changed, a moment that
 * has passed, a room that was left. Gives the way to stop.
 */
export function followRecords(queryClient: QueryClient): () => void {
  const answers = new WeakMap<Query, unknown>()
  const alarms = new Map<Query, () => void>()
  /** Read while nobody was in their rooms, at least for a while: what was pushed then is lost. */
  const unheard = new WeakSet<Query>()

  const tellFollowers = (name: RecordName, query: Query, isOurs: boolean | undefined) => {
    const before = answers.get(query)
    const { data } = query.state
    answers.set(query, data)
    // The first answer is no change, but what was put there without one is.
    if (data === before || (before === undefined && !isOurs)) return
    const followers = recordsWhere(row => row.follows?.includes(name))
    if (followers.size > 0) void readAnew(queryClient, followers)
  }

  const awaitMoment = (name: RecordName, query: Query, moments: Moments) => {
    alarms.get(query)?.()
    const laterMs = CLOCKS_DIFFER_MS + turnOf(name)
    const times = moments(query.state.data).map(time => Date.parse(time ?? '') + laterMs)
    const pass = () => void refresh(queryClient, query.queryKey)
    alarms.set(
      query,
      wakeAt(now => nextOf(times, now), pass),
    )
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
      const isOlderThanPushes = row.line === 'rooms' && unheard.has(query) && !event.action.manual
      if (isOlderThanPushes) void refresh(queryClient, query.queryKey)
      if (row.moments) awaitMoment(name, query, row.moments as Moments)
    }
    // Whoever leaves a page leaves its rooms, and may soon be back.
    if (event.type === 'observerRemoved' && row.line === 'rooms' && !query.isActive()) {
      query.invalidate()
      unheard.add(query)
    }
    if (event.type === 'removed') {
      alarms.get(query)?.()
      alarms.delete(query)
    }
  }

  const stop = queryClient.getQueryCache().subscribe(receive)
  return () => {
    stop()
    for (const endAlarm of alarms.values()) endAlarm()
  }
}
