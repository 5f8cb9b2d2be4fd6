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

/** What is live and not pushed is read again so often while it is in sight. */
const READ_AGAIN_MS = 30_000

/** So long after its moment a record has changed. The service's clock may be seconds behind ours: hence twice. */
const CHANGED_MS = [1_000, 6_000]

/**
 * Watches the cache for what makes a record stale there: another record that has changed, a room that was
 * left, time that has passed. Gives the way to stop.
 *
 * While the player's line is down, what it would tell of is read again as if it were live.
 */
export function followRecords(
  queryClient: QueryClient,
  isLineUp: () => boolean = () => true,
): () => void {
  const answers = new WeakMap<Query, unknown>()
  /** Read while nobody was in their rooms, at least for a while: what was pushed then is lost. */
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
    // The first answer is no change, but what was put there without one is.
    if (data === before || (before === undefined && !isOurs)) return
    // Nothing reads them again once it has ended: they may still be of the moment before.
    const hasEnded = isLive(name, before) && !isLive(name, data)
    const readNowAndThen = !hasEnded && ofBusy.get(name)
    if (readNowAndThen) return readNowAndThen()
    const alike = hasEnded ? sharingStateOf(new Set([name])) : []
    const changed = new Set([...followersOf(name), ...alike])
    if (changed.size > 0) void readAnew(queryClient, changed)
  }

  const looks = new Map<Query, ReturnType<typeof setTimeout>>()
  /** Where that is soon: until then it is read so often anyway. */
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
    // Whoever leaves a page leaves its rooms, and may soon be back.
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
  // On a slow line one that is still on its way would be followed by the next, and that by another.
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
