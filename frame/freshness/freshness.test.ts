/*
 * Checks when cached records become stale or are refetched: after writes, after pushes, by polling
 * and through changes of other records. Each test gets its own query client with a watcher on its
 * cache, and shows a record by subscribing a `QueryObserver`, as a mounted page would. Tests about
 * intervals use a fake clock and have to restart the watcher under it. The others use real timers
 * and wait for one timer turn to let responses settle.
 */
import { UnansweredError } from '@quorvex/api'
import { focusManager, QueryClient, QueryObserver } from '@tanstack/react-query'
import { invalidateAfterPush, invalidateAfterWrite } from './invalidation'
import { patchQuery } from './patchQuery'
import type { RecordKey } from './records'
import { watchRecords } from './watchRecords'

let queryClient: QueryClient
let stop: () => void

beforeEach(() => {
  queryClient = new QueryClient()
  stop = watchRecords(queryClient)
})
afterEach(() => {
  stop()
  queryClient.clear()
})

const BOOK = ['orderbook', 'x'] as const
const CONTEST = ['engagements', 'detail', 'poll:1'] as const
const CONTESTS = ['engagements', 'me', 'active', 'all'] as const

/**
 * A timer runs only after all pending promise callbacks, so responses have reached the cache by
 * then. Under fake timers this would never resolve; those tests advance the clock asynchronously
 * instead.
 */
const waitForResponses = () => new Promise(resolve => setTimeout(resolve))
/**
 * Reads the flag that invalidation sets and the next successful response clears. It is undefined
 * if the cache has no such record.
 */
const isStale = (key: RecordKey) => queryClient.getQueryState(key)?.isInvalidated

test('a write makes the records stale that it changes, for players and visitors, and no others', async () => {
  const asVisitor = ['signedOut', ...CONTEST] as const
  const others = [['engagementCode', 'ABC'], BOOK] as const
  // No page shows these records, so invalidating them starts no fetch that would clear the flag
  // again.
  for (const key of [CONTEST, CONTESTS, asVisitor, ...others]) queryClient.setQueryData(key, {})
  await invalidateAfterWrite(queryClient, 'contest')
  expect([CONTEST, CONTESTS, asVisitor].map(isStale)).toEqual([true, true, true])
  expect(others.map(isStale)).toEqual([false, false])
})

test('a push about one order book doesn’t make the others stale', () => {
  const other = ['orderbook', 'y'] as const
  for (const key of [BOOK, other]) queryClient.setQueryData(key, {})
  invalidateAfterPush(queryClient, 'orderbook', 'x')
  expect([BOOK, other].map(isStale)).toEqual([true, false])
})

test('visible contests and games are refetched every half minute until they end, along with the leaderboard', async () => {
  jest.useFakeTimers()
  stop()
  // The watcher from `beforeEach` has its interval on the real clock, which advancing the fake one
  // doesn't move. It is therefore stopped and replaced after the switch to fake timers.
  stop = watchRecords(queryClient)
  const reads: string[] = []
  const show = (queryKey: RecordKey, response: object) =>
    new QueryObserver(queryClient, {
      queryKey,
      // `push` returns the new length, which is never 0, so the expression logs the read and then
      // returns the response.
      queryFn: () => reads.push(queryKey.join('.')) && response,
      initialData: response,
      staleTime: Number.POSITIVE_INFINITY,
    }).subscribe(() => {})
  const detail = { engagement: { status: 'open' } }
  const leave = show(CONTEST, detail)
  show(['engagements', 'leaderboard', 'poll:1'], {})
  show(['engagements', 'me', 'history', 'all'], { engagements: [{ status: 'settled' }] })
  // A postponed game may still be played.
  const leaveGame = show(['contest', 'event', '5'], { events: [{ status: 'postponed' }] })
  await jest.advanceTimersByTimeAsync(30_000)
  leaveGame()
  // The settled contest in the history isn't read. The leaderboard has no status of its own and is
  // read only because its contest is open.
  expect(reads).toEqual([CONTEST.join('.'), 'engagements.leaderboard.poll:1', 'contest.event.5'])

  focusManager.setFocused(false)
  await jest.advanceTimersByTimeAsync(60_000)
  focusManager.setFocused(undefined)
  leave()
  await jest.advanceTimersByTimeAsync(60_000)
  // Nothing is read in the background. Afterwards the leaderboard is still shown, but no live
  // contest is, so its polling has ended too.
  expect(reads).toHaveLength(3)
  jest.useRealTimers()
})

test.each([
  ['a contest is refetched right after it closes, even if it has changed before', 0, 1],
  ['a contest is refetched twice if the service’s clock is seconds behind', 4_000, 2],
])('%s', async (_case, behindMs, looks) => {
  jest.useFakeTimers()
  stop()
  stop = watchRecords(queryClient)
  // The contest closes 40 seconds after the start, between the polls at 30 and 60 seconds. Any
  // read in between must come from the closing time.
  const closes = Date.now() + 40_000
  const close_datetime = new Date(closes).toISOString()
  const read = jest.fn(async () => ({
    engagement: { status: Date.now() < closes + behindMs ? 'open' : 'locked', close_datetime },
  }))
  const leave = new QueryObserver(queryClient, { queryKey: CONTEST, queryFn: read }).subscribe(
    () => {},
  )
  await jest.advanceTimersByTimeAsync(35_000)
  expect(read).toHaveBeenCalledTimes(2)
  for (const pot of [1, 2])
    queryClient.setQueryData(CONTEST, { engagement: { close_datetime, pot } })
  // This ends at 41.5 seconds in the first case and at 46.5 in the second. There the service still
  // answers "open" until 44 seconds, so only the second look finds the contest locked.
  await jest.advanceTimersByTimeAsync(looks * 5_000 + 1_500)
  expect(read).toHaveBeenCalledTimes(2 + looks)
  expect(queryClient.getQueryData(CONTEST)).toMatchObject({ engagement: { status: 'locked' } })
  leave()
  jest.useRealTimers()
})

test('records that need the player’s pushes are refetched every half minute while none can arrive', async () => {
  jest.useFakeTimers()
  stop()
  let isLineUp = true
  // The state is passed as a function, so that the watcher sees the change to `isLineUp` further
  // down.
  stop = watchRecords(queryClient, () => isLineUp)
  const read = jest.fn(async () => ({}))
  for (const queryKey of [['wallet', 'balance'], BOOK] as const) {
    new QueryObserver(queryClient, {
      queryKey,
      queryFn: () => read(),
      initialData: {},
      staleTime: Number.POSITIVE_INFINITY,
    }).subscribe(() => {})
  }
  await jest.advanceTimersByTimeAsync(30_000)
  expect(read).not.toHaveBeenCalled()
  isLineUp = false
  await jest.advanceTimersByTimeAsync(30_000)
  // Two records are shown but only one is read: the balance needs the player's own pushes, the
  // order book doesn't.
  expect(read).toHaveBeenCalledTimes(1)
  jest.useRealTimers()
})

test('while bids keep changing a contest, refetches of its leaderboard are throttled', async () => {
  jest.useFakeTimers()
  stop()
  stop = watchRecords(queryClient)
  const read = jest.fn(async () => ({}))
  new QueryObserver(queryClient, {
    queryKey: ['engagements', 'leaderboard', 'squares:1'],
    queryFn: () => read(),
    initialData: {},
    staleTime: Number.POSITIVE_INFINITY,
  }).subscribe(() => {})
  for (let pot = 1; pot <= 40; pot++) {
    queryClient.setQueryData(CONTEST, { pot })
    // Forty changes in 4 seconds. Without throttling, the leaderboard would be fetched about once
    // for each.
    await jest.advanceTimersByTimeAsync(100)
  }
  expect(read).toHaveBeenCalledTimes(1)
  // A second refetch includes the last changes.
  await jest.advanceTimersByTimeAsync(10_000)
  expect(read).toHaveBeenCalledTimes(2)
  jest.useRealTimers()
})

test('polling doesn’t refetch a record that is still being fetched', async () => {
  jest.useFakeTimers()
  stop()
  stop = watchRecords(queryClient)
  const read = jest.fn(
    () => new Promise<object>(resolve => void setTimeout(() => resolve({}), 45_000)),
  )
  const board = { queryKey: ['board', 'league', '11'] as const, queryFn: read }
  // Without a `staleTime`, the initial data is stale at once, so showing the board starts the
  // first fetch at 0 seconds. It runs until 45, which makes the poll at 30 skip it and the poll at
  // 60 read again.
  new QueryObserver(queryClient, { ...board, initialData: {} }).subscribe(() => {})
  await jest.advanceTimersByTimeAsync(50_000)
  expect(read).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(15_000)
  expect(read).toHaveBeenCalledTimes(2)
  jest.useRealTimers()
})

test('a response counts as stale if its page wasn’t open all the time since the request', async () => {
  let respond = (_book: object) => {}
  const queryFn = () => new Promise<object>(resolve => (respond = resolve))
  const book = new QueryObserver(queryClient, { queryKey: BOOK, queryFn, staleTime: 10_000 })
  const respondNow = async () => {
    respond({})
    await new Promise(resolve => setTimeout(resolve))
  }
  // The page opens and closes at once. Its request goes on, but pushes may be missed before the
  // response arrives.
  book.subscribe(() => {})()
  await respondNow()
  expect(isStale(BOOK)).toBe(true)

  const leave = book.subscribe(() => {})
  await respondNow()
  expect(isStale(BOOK)).toBe(false)
  leave()

  // A prefetch has no page at any time, so its response may have missed pushes as well.
  void queryClient.prefetchQuery({ queryKey: BOOK, queryFn })
  await respondNow()
  expect(isStale(BOOK)).toBe(true)
})

test('a write stays pending until its contest has been refetched, but doesn’t wait for a list that hangs', async () => {
  let respond = () => {}
  const show = (queryKey: RecordKey, queryFn: () => Promise<object>) =>
    new QueryObserver(queryClient, {
      queryKey,
      queryFn,
      initialData: {},
      staleTime: Number.POSITIVE_INFINITY,
    }).subscribe(() => {})
  // This list never answers. If the write waited for it, the test would time out at `await write`.
  show(CONTESTS, () => new Promise(() => {}))
  show(CONTEST, () => new Promise(resolve => (respond = () => resolve({}))))

  const isDone = jest.fn()
  const write = invalidateAfterWrite(queryClient, 'contest').then(isDone)
  await waitForResponses()
  expect(isDone).not.toHaveBeenCalled()
  respond()
  await write
})

test('a write stays pending until its contest has been refetched, even after a failure and on another page', async () => {
  const fetches: { resolve: (response: object) => void; reject: (failure: Error) => void }[] = []
  const queryFn = () =>
    new Promise<object>((resolve, reject) => void fetches.push({ resolve, reject }))
  // Without retries, a rejected fetch fails at once instead of being repeated after a delay.
  const page = new QueryObserver(queryClient, { queryKey: CONTEST, queryFn, retry: false })
  const leave = page.subscribe(() => {})
  const isDone = jest.fn()
  void invalidateAfterWrite(queryClient, 'contest').then(isDone)
  // This fetch started before the write, but isn't cancelled: a player who
  // presses often would never see any data.
  fetches[0]?.resolve({ picks: 0 })
  await waitForResponses()
  expect(queryClient.getQueryData(CONTEST)).toEqual({ picks: 0 })
  leave()
  fetches[1]?.reject(new UnansweredError('Down.'))
  await waitForResponses()
  // The failed refetch hasn't brought the result of the write, so the write goes on waiting,
  // although the page is closed.
  expect(isDone).not.toHaveBeenCalled()
  void queryClient.refetchQueries({ queryKey: CONTEST })
  fetches[2]?.resolve({ picks: 1 })
  await waitForResponses()
  expect(isDone).toHaveBeenCalled()
  // One fetch from opening the page, one from the write and one from the explicit refetch. The
  // optional calls above would silently skip a missing fetch, which this count reveals.
  expect(fetches).toHaveLength(3)
})

test('a page that can’t be loaded shows an error, even if a push arrived meanwhile', async () => {
  const queryFn = jest.fn().mockRejectedValue(new UnansweredError('Down.'))
  const page = new QueryObserver(queryClient, { queryKey: CONTEST, queryFn, retry: false })
  const leave = page.subscribe(() => {})
  invalidateAfterPush(queryClient, 'contests')
  await waitForResponses()
  // A second call would mean that the push had restarted the load, and the page would be loading
  // again instead of showing its error.
  expect([page.getCurrentResult().status, queryFn.mock.calls.length]).toEqual(['error', 1])
  leave()
})

test('a write starts another refetch when the first one hangs', async () => {
  jest.useFakeTimers()
  // The initial data never gets stale by itself, so the write causes both reads. The first one
  // hangs and the second answers.
  const reads = [() => new Promise<object>(() => {}), async () => ({ picks: 1 })]
  const leave = new QueryObserver(queryClient, {
    queryKey: CONTEST,
    queryFn: () => reads.shift()?.(),
    initialData: { picks: 0 },
    staleTime: Number.POSITIVE_INFINITY,
  }).subscribe(() => {})
  const isDone = jest.fn()
  void invalidateAfterWrite(queryClient, 'contest').then(isDone)
  await jest.advanceTimersByTimeAsync(5_000)
  expect(isDone).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(5_000)
  expect(isDone).toHaveBeenCalled()
  leave()
  jest.useRealTimers()
})

test('a write whose page is closed waits only for the record of that page', async () => {
  const other = ['engagements', 'detail', 'poll:2'] as const
  const reads = jest.fn(async (_key: RecordKey) => ({}))
  for (const queryKey of [CONTEST, other]) {
    await queryClient.prefetchQuery({ queryKey, queryFn: () => reads(queryKey) })
  }
  // The prefetches above have called `reads` too, and only the calls after the write count.
  reads.mockClear()
  await invalidateAfterWrite(queryClient, 'contest', true, [...CONTEST, 'answer', '7'])
  expect(reads.mock.calls).toEqual([[CONTEST]])
})

test('a fetch that started before a change doesn’t undo the change', async () => {
  let respond = (_detail: object) => {}
  const queryFn = () => new Promise<object>(resolve => (respond = resolve))
  queryClient.setQueryData(CONTEST, { title: 'Sunday' })
  const reading = queryClient.fetchQuery({ queryKey: CONTEST, queryFn })
  patchQuery<object>(queryClient, CONTEST, detail => ({ ...detail, isIn: true }))
  expect(queryClient.getQueryData(CONTEST)).toEqual({ title: 'Sunday', isIn: true })
  respond({ title: 'Monday' })
  await reading
  await waitForResponses()
  // The new title comes from the response and `isIn` from the change, which is applied again on
  // top of it.
  expect(queryClient.getQueryData(CONTEST)).toEqual({ title: 'Monday', isIn: true })
})

test('a record that depends on another gets stale with its changes, but not with its first response', () => {
  const me = ['auth', 'me'] as const
  const reward = ['referral', 'mine'] as const
  queryClient.setQueryData(reward, { status: 'requested' })
  const read = (vouched_status: string) =>
    queryClient.prefetchQuery({ queryKey: me, queryFn: () => ({ vouched_status }) })
  return read('unverified')
    .then(() => expect(isStale(reward)).toBe(false))
    .then(() => read('unverified'))
    .then(() => expect(isStale(reward)).toBe(false))
    .then(() => read('verified'))
    .then(() => expect(isStale(reward)).toBe(true))
})

const INBOX = ['notificationsV2', 'inbox'] as const

test('a record that is patched with the response of a write is refetched only if the write fails', async () => {
  queryClient.setQueryData(INBOX, {})
  await invalidateAfterWrite(queryClient, 'inbox')
  expect(isStale(INBOX)).toBe(false)
  // The third argument tells whether the write succeeded. After a failure there is no response to
  // patch the record with.
  await invalidateAfterWrite(queryClient, 'inbox', false)
  expect(isStale(INBOX)).toBe(true)
})

test('a first fetch that started before a change is followed by a refetch', async () => {
  const fetches: ((response: object) => void)[] = []
  const queryFn = () => new Promise<object>(resolve => fetches.push(resolve))
  const leave = new QueryObserver(queryClient, {
    queryKey: ['portfolioV2', 'me'],
    queryFn,
  }).subscribe(() => {})
  // The first fetch is still open here, and the write of an order doesn't wait for it.
  await invalidateAfterWrite(queryClient, 'order')
  // This response is from before the order. The query library doesn't restart a first fetch that
  // has no data yet, so a second fetch has to follow it.
  fetches[0]?.({ orders: 0 })
  await waitForResponses()
  fetches[1]?.({ orders: 1 })
  await waitForResponses()
  expect(queryClient.getQueryData(['portfolioV2', 'me'])).toEqual({ orders: 1 })
  expect(fetches).toHaveLength(2)
  leave()
})
