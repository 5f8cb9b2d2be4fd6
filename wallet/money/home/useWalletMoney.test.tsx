import { WalletApi } from '@quorvex/api'
import {
  followRecords,
  markChanged,
  markTold,
  readAnew,
  recordsWhere,
} from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useWalletMoney } from './useWalletMoney'

const mockService = { cash: 0, clearing: 0, refuses: '', takesMs: 0 }
const mockAnswer = async (path: string, answer: () => object) => {
  if (mockService.takesMs) await new Promise(resolve => setTimeout(resolve, mockService.takesMs))
  if (mockService.refuses === path) throw new Error('down')
  return answer()
}

jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayerBalance: () =>
    mockAnswer('balance', () => ({ player_balance: { balance: mockService.cash } })),
}))
jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))

let queryClient: QueryClient
let stop: () => void

/** By then what failed has been tried again. */
const pass = (ms = 50) => act(() => jest.advanceTimersByTimeAsync(ms))

async function openWallet() {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(() => useWalletMoney(), { wrapper })
  await pass()
  return () => result.current.money?.withdrawable
}

beforeEach(() => {
  jest.useFakeTimers()
  Object.assign(mockService, { cash: 50, clearing: 0, refuses: '', takesMs: 0 })
  jest
    .spyOn(WalletApi, 'getMyDepositLimit')
    .mockImplementation(() =>
      mockAnswer('limits', () => ({ instant_deposits: mockService.clearing })),
    )
  jest.spyOn(WalletApi, 'getMyOrders').mockResolvedValue({ item_orders: [] } as never)
  queryClient = makeQueryClient()
  stop = followRecords(queryClient)
})
afterEach(() => {
  stop()
  queryClient.clear()
  jest.useRealTimers()
})

function moveCash(balance: number) {
  queryClient.setQueryData(walletKeys.balance, { player_balance: { balance } })
  markTold(queryClient, 'balance')
}

const pushCash = (balance: number) => act(() => moveCash(balance))

test('new cash can be withdrawn only once the limits say that it has cleared', async () => {
  const withdrawable = await openWallet()
  expect(withdrawable()).toBe(50)
  Object.assign(mockService, { cash: 90, clearing: 40, refuses: 'limits' })
  await pushCash(90)
  await pass()
  expect(withdrawable()).toBeUndefined()
  const reopened = await openWallet()
  expect(reopened()).toBeUndefined()

  mockService.refuses = ''
  await pass(25_000)
  expect([withdrawable(), reopened()]).toEqual([50, 50])
})

test('of money that moved while the wallet was closed, it tells nothing until it has read', async () => {
  await openWallet()
  cleanup()
  await jest.advanceTimersByTimeAsync(10_000)
  // A deposit that still clears came in, and as much went into a bet.
  Object.assign(mockService, { clearing: 40, takesMs: 3_000 })
  for (const cash of [90, 50]) moveCash(cash)
  const withdrawable = await openWallet()
  expect(withdrawable()).toBeUndefined()
  await pass(4_000)
  expect(withdrawable()).toBe(10)
})

test('money that moved while the line was down is told only once both have been read anew', async () => {
  Object.assign(mockService, { cash: 100 })
  const withdrawable = await openWallet()
  expect(withdrawable()).toBe(100)
  // A deposit that still clears came in, and as much went into a bet: the same cash.
  Object.assign(mockService, { clearing: 60, takesMs: 3_000 })
  await act(
    () =>
      void readAnew(
        queryClient,
        recordsWhere(({ line }) => line === 'player'),
      ),
  )
  await pass(2_000)
  expect(withdrawable()).toBeUndefined()
  await pass(2_000)
  expect(withdrawable()).toBe(40)
})

test('after a withdrawal nobody offers the same money again, though the balance can’t be read', async () => {
  const withdrawable = await openWallet()
  Object.assign(mockService, { cash: 0, refuses: 'balance' })
  await act(() => markChanged(queryClient, 'transfer'))
  await pass()
  expect(withdrawable()).toBeUndefined()
  // The live line tells, though the read goes on failing.
  await pass(5_000)
  await pushCash(0)
  await pass()
  expect(withdrawable()).toBe(0)
})

test('what can be withdrawn stands until the cash changes, and is read anew once for each push', async () => {
  Object.assign(mockService, { cash: 100, clearing: 60 })
  const withdrawable = await openWallet()
  const readLimits = jest.mocked(WalletApi.getMyDepositLimit)
  Object.assign(mockService, { takesMs: 3_000 })
  const steps = [
    ['an order fills from what was set aside', 100, 60, 40, 40],
    ['30 go into a bet', 70, 60, undefined, 10],
    ['40 come in, and nobody knows whether they clear', 110, 60, undefined, 50],
  ] as const
  for (const [step, cash, clearing, meanwhile, then] of steps) {
    readLimits.mockClear()
    Object.assign(mockService, { cash, clearing })
    await pushCash(cash)
    await pass(2_000)
    expect([step, withdrawable()]).toEqual([step, meanwhile])
    await pass(1_100)
    expect([step, withdrawable()]).toEqual([step, then])
    await pass(4_000)
    expect(readLimits).toHaveBeenCalledTimes(1)
  }
})

test('a wallet opened while an order fills bit by bit knows what can be withdrawn before it is full', async () => {
  Object.assign(mockService, { cash: 100, clearing: 60, takesMs: 3_000 })
  const withdrawable = await openWallet()
  for (let fills = 0; fills < 5; fills += 1) {
    await pass(2_000)
    await pushCash(100)
  }
  expect(withdrawable()).toBe(40)
})
