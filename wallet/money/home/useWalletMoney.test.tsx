import { getPlayerBalance, WalletApi } from '@quorvex/api'
import { followRecords, markChanged, markTold } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { makeQueryClient } from '@quorvex/frame/queries'
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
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
  getPlayerBalance: jest.fn(),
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
  jest.mocked(getPlayerBalance).mockImplementation(
    () =>
      mockAnswer('balance', () => ({
        player_balance: { balance: mockService.cash, clearing_balance: mockService.clearing },
      })) as never,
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

/** As the live line tells it: both at once. */
const push = (cash: number, clearing_balance: number) =>
  act(() => {
    Object.assign(mockService, { cash, clearing: clearing_balance })
    const player_balance = { balance: cash, clearing_balance }
    queryClient.setQueryData(walletKeys.balance, { player_balance })
    markTold(queryClient, 'balance')
  })

test('what can be withdrawn follows each push, however slow or silent the reads are', async () => {
  const withdrawable = await openWallet()
  expect(withdrawable()).toBe(50)
  Object.assign(mockService, { takesMs: 3_000, refuses: 'limits' })
  const steps = [
    ['a deposit comes in', 90, 40, 50],
    ['as much goes into a bet', 50, 40, 10],
    ['a sale fills bit by bit', 60, 40, 20],
    ['the deposit clears', 60, 0, 60],
  ] as const
  for (const [step, cash, clearing, then] of steps) {
    await push(cash, clearing)
    await pass(500)
    expect([step, withdrawable()]).toEqual([step, then])
  }
})

test('where the balance doesn’t tell what is clearing, the limits do', async () => {
  jest.mocked(getPlayerBalance).mockResolvedValue({ player_balance: { balance: 50 } } as never)
  mockService.clearing = 40
  const withdrawable = await openWallet()
  expect(withdrawable()).toBe(10)
})

test('after a withdrawal nobody offers the same money again, though the balance can’t be read', async () => {
  const withdrawable = await openWallet()
  Object.assign(mockService, { cash: 0, refuses: 'balance' })
  await act(() => markChanged(queryClient, 'transfer'))
  await pass()
  expect(withdrawable()).toBeUndefined()
  // The live line tells, though the read goes on failing.
  await pass(5_000)
  await push(0, 0)
  await pass()
  expect(withdrawable()).toBe(0)
})
