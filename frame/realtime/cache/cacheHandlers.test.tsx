import type { RecordKey } from '@quorvex/frame/freshness'
import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { FakeWebSocket } from '../socket/fakeWebSocket'
import { useFreshness } from '../useFreshness'
import { mergeBalance, useBalanceRealtime } from './balance'

const SIGNED_OUT = { ready: true, authenticated: false }
let mockSession: Record<string, unknown> = SIGNED_OUT

jest.mock('@quorvex/api', () => ({
  readJson: JSON.parse,
  APIOverrides: {
    getEndpoints: () => ({ WS_SVC_API: 'ws://service' }),
    getDistinctID: async () => 'install',
  },
}))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => mockSession }))
jest.mock('@quorvex/frame/queries', () => ({
  useOnForeground: () => undefined,
  useOnReconnect: () => undefined,
}))
jest.mock('@quorvex/frame/player', () => ({ walletKeys: { balance: ['wallet', 'balance'] } }))

const BALANCE = ['wallet', 'balance'] as const
const BOOK = ['orderbook', 'x'] as const
const FOREVER = { gcTime: Number.POSITIVE_INFINITY, staleTime: Number.POSITIVE_INFINITY }

let queryClient: QueryClient

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation(() => undefined)
  FakeWebSocket.install()
  queryClient = new QueryClient({ defaultOptions: { queries: FOREVER } })
})

const settle = (ms = 20) => act(async () => jest.advanceTimersByTimeAsync(ms))
const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}

test.each([
  ['cash alone', { cash: 5 }, [5, '12.5', 100]],
  ['a record', { balance: { balance: 6, promo_balance: 7, free_market_balance: 8 } }, [6, 7, 8]],
  ['cash beside a record', { cash: 5, balance: { balance: 6, promo_balance: 7 } }, [5, 7, 100]],
  ['no amounts', {}, [1, '12.5', 100]],
])('a balance push with %s', (_what, push, [balance, promo_balance, free_market_balance]) => {
  const before = { balance: 1, promo_balance: '12.5', free_market_balance: 100 }
  queryClient.setQueryData(BALANCE, { player_balance: before })
  mergeBalance(queryClient, push)
  expect(queryClient.getQueryData(BALANCE)).toEqual({
    player_balance: { balance, promo_balance, free_market_balance },
  })
})

test('a balance push counts before the first read, and what it doesn’t tell stays unknown', () => {
  mergeBalance(queryClient, { cash: 5 })
  expect(queryClient.getQueryData(BALANCE)).toEqual({ player_balance: { balance: 5 } })
  expect(queryClient.getQueryState(BALANCE)?.dataUpdatedAt).toBe(0)
})

describe('while the service answers', () => {
  let service: number

  /** Renders a query. Each fetch takes 100 ms and returns the balance from the moment when it started. */
  function show(queryKey: RecordKey, realtime: () => void) {
    service = 1
    const queryFn = () => {
      const answer = { player_balance: { balance: service } }
      return new Promise<typeof answer>(resolve => setTimeout(() => resolve(answer), 100))
    }
    return renderHook(() => {
      realtime()
      return useQuery({ queryKey, queryFn }).data?.player_balance.balance
    }, withCache)
  }

  test('an older answer about the balance that comes after a push never shows', async () => {
    mockSession = { ready: true, authenticated: true }
    const shown: unknown[] = []
    const page = show(BALANCE, useBalanceRealtime)
    FakeWebSocket.latest.accept()
    await settle(300)
    void queryClient.invalidateQueries({ queryKey: BALANCE })
    service = 2
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', cash: 2 })
    for (let step = 0; step < 30; step += 1) {
      await settle(10)
      shown.push(page.result.current)
    }
    expect(new Set(shown)).toEqual(new Set([2]))
  })

  test('a balance pushed during a read outlives the older answer', async () => {
    mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'token' }
    const pill = show(BALANCE, useBalanceRealtime)
    await settle(10)
    FakeWebSocket.latest.accept()
    service = 2
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', data: { cash: 2 } })
    await settle(300)
    expect(pill.result.current).toBe(2)
  })

  test('each push of the balance has the limits and the history read, also when the cash stays', async () => {
    mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'token' }
    const told = [['wallet', 'limits', 'deposit'] as const, ['wallet', 'orders'] as const]
    for (const key of told) queryClient.setQueryData(key, {})
    const areStale = () => told.map(key => queryClient.getQueryState(key)?.isInvalidated)
    show(BALANCE, useFreshness)
    await settle(200)
    FakeWebSocket.latest.accept()
    await settle()
    expect(areStale()).toEqual([false, false])
    FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE', data: { cash: 1 } })
    await settle()
    expect(areStale()).toEqual([true, true])
  })

  test('what changed before the service knew where to push is read then, and after a reconnect', async () => {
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
    expect(screen.result.current).toBe(2)
    FakeWebSocket.latest.accept()
    register()
    await settle(150)
    expect(screen.result.current).toBe(3)
  })

  test('a book that changed while nobody was told is read once somebody is again', async () => {
    const ladder = show(BOOK, useFreshness)
    await settle(100)
    service = 2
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

  test('a book that changed while its page was left is read on the way back', async () => {
    const page = renderHook(
      ({ isShown }: { isShown: boolean }) => {
        useFreshness()
        const queryFn = async () => service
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

test('the connection follows the session: renewed token, sign-out, next player', async () => {
  mockSession = { ready: true, authenticated: true, playerId: '7', accessToken: 'first' }
  const tabs = renderHook(() => useFreshness(), withCache)
  await settle()
  const become = async (session: Record<string, unknown>) => {
    mockSession = session
    tabs.rerender({})
    await settle()
  }
  FakeWebSocket.latest.accept()
  await become({ ...mockSession, accessToken: 'renewed' })
  expect(FakeWebSocket.latest.news()).toEqual(['AUTHENTICATE first', 'AUTHENTICATE renewed'])

  await become(SIGNED_OUT)
  expect(FakeWebSocket.opened.map(({ isClosed }) => isClosed)).toEqual([true, false])
  FakeWebSocket.latest.accept()
  expect(FakeWebSocket.latest.news()).toEqual([])

  await become({ ready: true, authenticated: true, playerId: '8', accessToken: 'second' })
  expect(FakeWebSocket.latest.news()).toEqual(['AUTHENTICATE second'])
})
