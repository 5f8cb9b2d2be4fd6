/*
 * Runs the balance and freshness hooks against a real query cache, with a fake socket, a mocked
 * session and fake timers. Tests change what the service would answer, push a message or reconnect
 * the socket, let time pass with `settle`, and then read the cache or the rendered value. The
 * session and the service's balance are module state that the mocks and query functions read when
 * they are called, so the order of those steps decides which value a fetch returns.
 */
import type { RecordKey } from '@quorvex/frame/freshness'
import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { FakeWebSocket } from '../socket/fakeWebSocket'
import { useFreshness } from '../useFreshness'
import { mergeBalance, useBalanceRealtime } from './balance'

const SIGNED_OUT = { ready: true, authenticated: false }
/**
 * Jest moves `jest.mock` calls to the top and lets their factories use outer variables only if the
 * names start with `mock`. The value carries over from one test to the next, because `beforeEach`
 * doesn't reset it.
 */
let mockSession: Record<string, unknown> = SIGNED_OUT

jest.mock('@quorvex/api', () => ({
  readJson: JSON.parse,
  APIOverrides: {
    getEndpoints: () => ({ WS_SVC_API: 'ws://service' }),
    getDistinctID: async () => 'install',
  },
}))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => mockSession }))
// These two hooks do nothing here, so no refetch in these tests can come from them.
jest.mock('@quorvex/frame/queries', () => ({
  useOnForeground: () => undefined,
  useOnReconnect: () => undefined,
}))
// Must equal `BALANCE` below. Otherwise the hooks would patch one entry while the tests read
// another.
jest.mock('@quorvex/frame/player', () => ({ walletKeys: { balance: ['wallet', 'balance'] } }))

const BALANCE = ['wallet', 'balance'] as const
const BOOK = ['orderbook', 'x'] as const
/**
 * Data never gets stale through age, so a second fetch needs an explicit cause such as an
 * invalidation.
 */
const FOREVER = { gcTime: Number.POSITIVE_INFINITY, staleTime: Number.POSITIVE_INFINITY }

let queryClient: QueryClient

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation(() => undefined)
  FakeWebSocket.install()
  queryClient = new QueryClient({ defaultOptions: { queries: FOREVER } })
})

/**
 * The async variant also lets promises resolve between timers, which fetches need to reach the
 * cache, and `act` applies the renders that follow.
 */
const settle = (ms = 20) => act(async () => jest.advanceTimersByTimeAsync(ms))
/**
 * The wrapper reads `queryClient` when it renders, so it gets the client that `beforeEach` made
 * for the current test.
 */
const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}

// The last column lists the expected balance, promo balance and free market balance, starting from
// 1, '12.5' and 100. With cash 5 and a record of 6 and 7, the result is 5, 7 and 100: cash wins
// over the record's balance, and the amount found in neither stays.
test.each([
  ['only cash', { cash: 5 }, [5, '12.5', 100]],
  [
    'a balance record',
    { balance: { balance: 6, promo_balance: 7, free_market_balance: 8 } },
    [6, 7, 8],
  ],
  [
    'cash and a balance record',
    { cash: 5, balance: { balance: 6, promo_balance: 7 } },
    [5, 7, 100],
  ],
  ['no amounts', {}, [1, '12.5', 100]],
])(
  'a balance push with %s changes no other amounts',
  (_what, push, [balance, promo_balance, free_market_balance]) => {
    const before = { balance: 1, promo_balance: '12.5', free_market_balance: 100 }
    queryClient.setQueryData(BALANCE, { player_balance: before })
    mergeBalance(queryClient, push)
    expect(queryClient.getQueryData(BALANCE)).toEqual({
      player_balance: { balance, promo_balance, free_market_balance },
    })
  },
)

test('a balance push before the first fetch is cached, and the amounts that it lacks stay unknown', () => {
  mergeBalance(queryClient, { cash: 5 })
  expect(queryClient.getQueryData(BALANCE)).toEqual({ player_balance: { balance: 5 } })
  // An update time of 0 marks the entry as older than any fetch, so a partial record isn't taken
  // for a fresh answer.
  expect(queryClient.getQueryState(BALANCE)?.dataUpdatedAt).toBe(0)
})

describe('a cached record', () => {
  let service: number

  /** Renders a query. Each fetch takes 100 ms and returns the balance from the moment when it started. */
  function show(queryKey: RecordKey, realtime: () => void) {
    // Each call starts again at 1, so a test must change `service` after `show`, not before.
    service = 1
    const queryFn = () => {
      // The answer is fixed here and delivered 100 ms later. If `service` changes in between, the
      // fetch brings the older balance, like a response that a push has overtaken.
      const answer = { player_balance: { balance: service } }
      return new Promise<typeof answer>(resolve => setTimeout(() => resolve(answer), 100))
    }
    return renderHook(() => {
      realtime()
      return useQuery({ queryKey, queryFn }).data?.player_balance.balance
    }, withCache)
  }

  test('never shows a balance that is older than a push', async () => {
    mockSession = { ready: true, authenticated: true }
    const shown: unknown[] = []
    const page = show(BALANCE, useBalanceRealtime)
    FakeWebSocket.latest.accept()
    await settle(300)
    // This refetch starts while the service still holds 1, so its late answer is the one that must
    // not appear after the push of 2.
    void queryClient.invalidateQueries({ queryKey: BALANCE })
    service = 2
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', cash: 2 })
    // Samples every 10 ms for 300 ms, well past the end of the 100 ms fetch, so that even a brief
    // return to 1 would be seen.
    for (let step = 0; step < 30; step += 1) {
      await settle(10)
      shown.push(page.result.current)
    }
    expect(new Set(shown)).toEqual(new Set([2]))
  })

  test('keeps a balance that was pushed during a fetch when the older response arrives', async () => {
    mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'token' }
    const pill = show(BALANCE, useBalanceRealtime)
    // Only 10 of the 100 ms pass, so the push finds nothing cached and a fetch under way that will
    // answer 1. The 300 ms after the push leave time for that answer and for another fetch.
    await settle(10)
    FakeWebSocket.latest.accept()
    service = 2
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', data: { cash: 2 } })
    await settle(300)
    expect(pill.result.current).toBe(2)
  })

  test('of limits or payments gets stale with each balance push, even if the cash stays the same', async () => {
    mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'token' }
    // No component uses these keys, so an invalidation marks them without refetching, and the mark
    // is still there to check.
    const refetchedKeys = [['wallet', 'limits', 'deposit'] as const, ['wallet', 'orders'] as const]
    for (const key of refetchedKeys) queryClient.setQueryData(key, {})
    const areStale = () => refetchedKeys.map(key => queryClient.getQueryState(key)?.isInvalidated)
    show(BALANCE, useFreshness)
    await settle(200)
    FakeWebSocket.latest.accept()
    await settle()
    // Shows that opening the socket didn't mark them, so the change below is due to the push.
    expect(areStale()).toEqual([false, false])
    // The balance fetched by `show` is 1 as well, so this push leaves the cached cash as it was.
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', data: { cash: 1 } })
    await settle()
    expect(areStale()).toEqual([true, true])
  })

  test('of the player is refetched once the service has accepted the token, also after a reconnect', async () => {
    const register = () =>
      FakeWebSocket.latest.push({ type: 'V1_SOCKET_AUTHENTICATION', status: 'success' })
    const screen = show(BALANCE, useFreshness)
    FakeWebSocket.latest.accept()
    await settle(100)
    service = 2
    register()
    await settle(150)
    expect(screen.result.current).toBe(2)

    FakeWebSocket.latest.drop()
    service = 3
    await settle(2_000)
    // The two seconds let a new socket open. Until it is accepted and registered, the screen keeps
    // 2 although the service already holds 3.
    expect(screen.result.current).toBe(2)
    FakeWebSocket.latest.accept()
    register()
    await settle(150)
    expect(screen.result.current).toBe(3)
  })

  test('of an order book is refetched after each connect', async () => {
    const ladder = show(BOOK, useFreshness)
    await settle(100)
    service = 2
    // No authentication message follows, unlike in the test above: for an order book, the open
    // connection alone must cause the refetch.
    FakeWebSocket.latest.accept()
    await settle(150)
    expect(ladder.result.current).toBe(2)

    FakeWebSocket.latest.drop()
    service = 3
    await settle(2_000)
    FakeWebSocket.latest.accept()
    await settle(150)
    expect(ladder.result.current).toBe(3)
  })

  test('of an order book is refetched when the player returns to its page', async () => {
    const page = renderHook(
      ({ isShown }: { isShown: boolean }) => {
        useFreshness()
        const queryFn = async () => service
        // With `subscribed` false the component stays mounted but stops observing the query, like
        // a page left in the background. As the data never ages, subscribing again wouldn't fetch
        // by itself.
        return useQuery({ queryKey: BOOK, queryFn, subscribed: isShown }).data
      },
      { ...withCache, initialProps: { isShown: true } },
    )
    FakeWebSocket.latest.accept()
    service = 1
    await settle()
    page.rerender({ isShown: false })
    service = 2
    await settle()
    page.rerender({ isShown: true })
    await settle()
    expect(page.result.current).toBe(2)
  })
})

test('the socket authenticates again with a renewed token, and reconnects for a sign-out or another player', async () => {
  mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'first' }
  const tabs = renderHook(() => useFreshness(), withCache)
  await settle()
  const changeSession = async (session: Record<string, unknown>) => {
    mockSession = session
    // Changing the variable notifies nobody, so the hook sees the new session only when it renders
    // again.
    tabs.rerender({})
    await settle()
  }
  FakeWebSocket.latest.accept()
  await changeSession({ ...mockSession, accessToken: 'renewed' })
  expect(FakeWebSocket.latest.newMessages()).toEqual(['AUTHENTICATE first', 'AUTHENTICATE renewed'])

  await changeSession(SIGNED_OUT)
  // Two sockets in all: the renewed token used the first one, and the sign-out closed it and
  // opened the second.
  expect(FakeWebSocket.opened.map(({ isClosed }) => isClosed)).toEqual([true, false])
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.newMessages()).toEqual([])

  await changeSession({ ready: true, authenticated: true, playerId: '8', accessToken: 'second' })
  expect(FakeWebSocket.latest.newMessages()).toEqual(['AUTHENTICATE second'])
})
