/*
 * Tests the query client's behavior around failures and sessions: combined toasts for failed
 * queries, automatic retries, toasts for writes, and what happens to a write whose player has
 * signed out. Most time-dependent tests run on fake timers, so minutes of retries and toast
 * intervals pass at once. Pages and observers are subscribed to real query clients, while the
 * query functions are mocks whose calls are counted.
 */
import { APIOverrides, RefusedError, ServiceFault, UnansweredError } from '@quorvex/api'
import { ThemeProvider, ToastProvider, toast } from '@quorvex/ui'
import {
  InfiniteQueryObserver,
  MutationObserver,
  QueryClientProvider,
  QueryObserver,
  useQuery,
} from '@tanstack/react-query'
import { act, render, renderHook, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { makeQueryClient } from './queryClient'

const TROUBLE = /^We’re having trouble reaching Quorvex\./

/**
 * Failure toasts are held back until a toast provider is on the screen, so tests call this at the
 * moment when the app should count as rendered.
 */
const showApp = () =>
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )

test('queries that fail together cause one toast, and the next one appears after a minute at the earliest', async () => {
  jest.useFakeTimers()
  const error = jest.spyOn(toast, 'error')
  const client = makeQueryClient()
  // prefetchQuery swallows the rejection, so the failure is noticed only through the cache's own
  // error handler.
  const fail = (name: string, silent = false) =>
    client.prefetchQuery({
      queryKey: ['board', name],
      queryFn: () => Promise.reject(new Error('Down.')),
      retry: false,
      meta: { silent },
    })
  const toastsAfter = async (afterMs: number) => {
    await jest.advanceTimersByTimeAsync(afterMs)
    return error.mock.calls.length
  }
  await fail('secret', true)
  for (const name of ['league', 'contest', 'popular']) await fail(name)
  // No toast yet, because the app hasn't rendered.
  expect(await toastsAfter(4_000)).toBe(0)
  // The toast has been put off every 800 ms, most recently at 4,000 ms. The next attempt at 4,800
  // ms finds the provider.
  showApp()
  expect(await toastsAfter(800)).toBe(1)
  // Exactly a minute after the toast, the interval is over. The names can also be reported again,
  // because repeats are ignored for only 30 seconds.
  await toastsAfter(60_000)
  error.mockClear()
  for (const name of ['league', 'contest', 'popular']) await fail(name)
  expect(await toastsAfter(799)).toBe(0)
  expect(await toastsAfter(1)).toBe(1)
  expect(error).toHaveBeenCalledWith(expect.stringMatching(TROUBLE))

  // This failure falls within the minute after the last toast. It is dropped rather than
  // postponed, so even a minute later there is still one toast. Only the next failure causes the
  // second.
  await fail('late')
  expect(await toastsAfter(60_000)).toBe(1)
  await fail('late')
  expect(await toastsAfter(800)).toBe(2)
  error.mockRestore()
  jest.useRealTimers()
})

describe('a page whose query fails', () => {
  beforeEach(() => jest.useFakeTimers())
  afterEach(() => jest.useRealTimers())

  /** Renders a page with one query, and records the statuses that the page has shown. */
  function showPage(queryFn: () => Promise<string>) {
    const client = makeQueryClient()
    const statuses: string[] = []
    // With the library's own retry turned off, any repeated fetch comes from the client's handling
    // of failed queries. The silent flag keeps toasts out of these tests.
    const read = {
      queryKey: ['reference', 'leagues'],
      queryFn,
      retry: false,
      meta: { silent: true },
    } as const
    const wrapper = ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    )
    const { unmount, result } = renderHook(
      () => {
        const { status, refetch } = useQuery(read)
        // Renders that don't change the status add nothing, so the list shows only the
        // transitions.
        if (status !== statuses.at(-1)) statuses.push(status)
        return { refetch }
      },
      { wrapper },
    )
    return { client, statuses, leave: unmount, page: result }
  }
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

  const slowResponse = () => new Promise<string>(resolve => setTimeout(resolve, 5_000, 'Here'))

  // The last fetch alone takes 5 of the 15 seconds. There is no second "pending" in the list,
  // because an automatic retry must not replace the error with a loading state.
  test('retries by itself, and shows the error meanwhile', async () => {
    const read = jest.fn(slowResponse)
    read.mockRejectedValueOnce(new UnansweredError('Down.'))
    read.mockRejectedValueOnce(new ServiceFault('Down.'))
    const { client, statuses, leave } = showPage(read)
    await wait(15_000)
    expect(statuses).toEqual(['pending', 'error', 'success'])
    leave()
    client.clear()
  })

  test('refetches when the player presses a button, even while a retry hangs, and shows the loading state', async () => {
    // After the first rejection, each fetch hangs forever, unless a test step queues another
    // response.
    const read = jest.fn(() => new Promise<string>(() => undefined))
    read.mockRejectedValueOnce(new UnansweredError('Down.'))
    const { client, statuses, leave, page } = showPage(read)
    await wait(5_000)
    expect([read.mock.calls.length, statuses]).toEqual([2, ['pending', 'error']])
    read.mockImplementationOnce(slowResponse)
    // The promise isn't returned to act, which would otherwise wait for a response that arrives
    // only when the fake clock moves on.
    await act(async () => void page.current.refetch())
    await wait(6_000)
    // The third call shows that the button started a new fetch instead of joining the one that
    // hangs. Unlike an automatic retry, it brings the loading state back.
    expect([read.mock.calls.length, statuses]).toEqual([
      3,
      ['pending', 'error', 'pending', 'success'],
    ])
    leave()
    client.clear()
  })

  test('retries with growing pauses, and never after a refusal or once the page is closed', async () => {
    // Returns the number of fetches in the first and in the second minute. The first number
    // includes the page's initial fetch, so [1, 0] means that there was no retry at all.
    const countFetches = async (failure: Error, isLeft = false) => {
      const read = jest.fn().mockRejectedValue(failure)
      const { client, leave } = showPage(read)
      await wait(10)
      if (isLeft) leave()
      await wait(60_000)
      const inTheFirstMinute = read.mock.calls.length
      await wait(60_000)
      leave()
      client.clear()
      return [inTheFirstMinute, read.mock.calls.length - inTheFirstMinute]
    }
    const down = new UnansweredError('Down.')
    const [first = 0, second = 0] = await countFetches(down)
    expect(first).toBeGreaterThan(second)
    expect(first).toBeLessThan(10)
    // The pauses grow, but the retries must not die out while the page stays open.
    expect(second).toBeGreaterThan(1)
    expect(await countFetches(down, true)).toEqual([1, 0])
    expect(await countFetches(new RefusedError('Not yours.'))).toEqual([1, 0])
  })
})

// Refetching the whole list would ask for page 1 again. The expected page numbers 1, 2, 2 show
// that only the failed page is repeated and the loaded one is kept.
test('a list whose next page fails retries only that page', async () => {
  jest.useFakeTimers()
  const client = makeQueryClient()
  const read = jest.fn(async ({ pageParam }: { pageParam: number }) => pageParam)
  const list = new InfiniteQueryObserver(client, {
    queryKey: ['social', 'graph'],
    queryFn: read,
    initialPageParam: 1,
    getNextPageParam: page => page + 1,
    retry: false,
    meta: { silent: true },
  })
  // The subscription starts the first fetch and keeps the list in use, as an open page would.
  const leave = list.subscribe(() => undefined)
  await jest.advanceTimersByTimeAsync(10)
  read.mockRejectedValueOnce(new UnansweredError('Down.'))
  void list.fetchNextPage()
  await jest.advanceTimersByTimeAsync(10)
  expect(list.getCurrentResult().isFetchNextPageError).toBe(true)
  await jest.advanceTimersByTimeAsync(5_000)
  expect(read.mock.calls.map(([{ pageParam }]) => pageParam)).toEqual([1, 2, 2])
  expect(list.getCurrentResult().data?.pages).toEqual([1, 2])
  leave()
  client.clear()
  jest.useRealTimers()
})

// A plain Error counts as a refusal with a known result, so showsRefusal suppresses its toast. A
// write without a response would show one despite that option.
test.each([
  [{ errorTitle: "Couldn't save" }, "Couldn't save — No."],
  [{}, 'No.'],
  [{ errorTitle: "Couldn't save", silent: true }, undefined],
  [{ showsRefusal: true }, undefined],
])('a failed write with the options %j shows the toast %p', async (meta, words) => {
  const error = jest.spyOn(toast, 'error')
  const mutationFn = () => Promise.reject(new Error('No.'))
  const write = new MutationObserver(makeQueryClient(), { mutationFn, meta })
  await write.mutate().catch(() => undefined)
  expect(error.mock.calls).toEqual(words === undefined ? [] : [[words]])
  error.mockRestore()
})

// The balance stands for any record that an order makes stale. The sign-in or sign-out happens
// inside the write itself, so the session changes between sending and settling.
test('a write that ends after its player has signed out refetches nothing, unless they have signed in again', async () => {
  const client = makeQueryClient()
  const read = jest.fn(async () => 'mine')
  const queryKey = ['wallet', 'balance'] as const
  const leave = new QueryObserver(client, { queryKey, queryFn: read }).subscribe(() => undefined)
  const readAfter = async (mutationFn: () => Promise<unknown>) => {
    read.mockClear()
    // A successful write stays pending until its records have been refetched, so the calls can be
    // counted as soon as this resolves.
    await new MutationObserver(client, { mutationFn, meta: { changes: 'order' } }).mutate()
    return read.mock.calls.length
  }
  const tokens = { access_token: 'a', refresh_token: 'r', player_id: '7' }
  const signIn = () => APIOverrides.authenticateApp(tokens)
  expect(await readAfter(signIn)).toBe(1)
  expect(await readAfter(() => APIOverrides.logoutApp())).toBe(0)
  expect(await readAfter(() => APIOverrides.logoutApp().then(signIn))).toBe(1)
  // The session outlives this test's client, so it is ended here for the next test.
  await APIOverrides.logoutApp()
  leave()
  client.clear()
})

// Both writes sign out while they run, so they differ only in endsSession. The second toast also
// proves that toasts are visible here, which gives the absence of the first one its meaning.
test('the result of a write isn’t shown after a sign-out, unless the write itself was the sign-out', async () => {
  showApp()
  const write = (success: string, endsSession?: boolean) => {
    const mutationFn = () => APIOverrides.logoutApp()
    const meta = { success, endsSession }
    return act(() => new MutationObserver(makeQueryClient(), { mutationFn, meta }).mutate())
  }
  await write('Password updated.')
  await write('Signed out.', true)
  expect(screen.queryByText('Password updated.')).toBeNull()
  expect(screen.getByText('Signed out.')).toBeTruthy()
})
