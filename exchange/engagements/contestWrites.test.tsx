import { type PlayerBalance, RefusedError, UnansweredError } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useJoinEngagement } from './joining'
import { engagementKeys } from './queries'

const mockJoin = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  joinEngagement: (...args: unknown[]) => mockJoin(...args),
}))

/** A timer would outlive the tests. */
const KEPT = Number.POSITIVE_INFINITY

const KEY = 'competition:7'

let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

const balanceOf = (field: keyof PlayerBalance) =>
  queryClient.getQueryData<{ player_balance: PlayerBalance }>(walletKeys.balance)?.player_balance[
    field
  ]
const setBalance = (player_balance: PlayerBalance) =>
  queryClient.setQueryData(walletKeys.balance, { player_balance })

beforeEach(() => {
  queryClient = new QueryClient({
    defaultOptions: { queries: { retry: false, gcTime: KEPT }, mutations: { gcTime: KEPT } },
  })
  setBalance({ balance: 3, promo_balance: 20, free_market_balance: '100.10' })
})

const refused = new RefusedError('The contest is full.', {
  status: 409,
  response: { status: 409, data: { message: 'The contest is full.' } },
})

test.each([
  ['cash', 'balance', 5, 0, 3],
  ['promo', 'promo_balance', 5, 15, 20],
  ['zelto', 'free_market_balance', 0.1, 100, 100.1],
] as const)('a refused payment from %s gives back what was taken', async (...row) => {
  const [paidFrom, field, cost, meanwhile, after] = row
  const join = renderHook(() => useJoinEngagement(), { wrapper })
  let answer = (_error: Error) => {}
  mockJoin.mockReturnValue(new Promise((_resolve, reject) => (answer = reject)))
  act(() => join.result.current.mutate({ engagement_key: KEY, cost, paidFrom }))
  await waitFor(() => expect(balanceOf(field)).toBe(meanwhile))
  answer(refused)
  await waitFor(() => expect(balanceOf(field)).toBe(after))
})

test('what is pushed while the service decides survives the refusal', async () => {
  const join = renderHook(() => useJoinEngagement(), { wrapper })
  let answer = (_error: Error) => {}
  mockJoin.mockReturnValue(new Promise((_resolve, reject) => (answer = reject)))
  act(() => join.result.current.mutate({ engagement_key: KEY, cost: 2, paidFrom: 'cash' }))
  await waitFor(() => expect(balanceOf('balance')).toBe(1))
  setBalance({ balance: 51 })
  answer(refused)
  await waitFor(() => expect(balanceOf('balance')).toBe(53))
})

test('a payment without an answer stays taken until the balance is read anew', async () => {
  mockJoin.mockRejectedValue(new UnansweredError('Network Error'))
  const join = renderHook(() => useJoinEngagement(), { wrapper })
  act(() => join.result.current.mutate({ engagement_key: KEY, cost: 2, paidFrom: 'cash' }))
  await waitFor(() => expect(join.result.current.isError).toBe(true))
  expect(balanceOf('balance')).toBe(1)
  expect(queryClient.getQueryState(walletKeys.balance)?.isInvalidated).toBe(true)
})

test('a player who has joined is in before the contest is read anew', async () => {
  const engagement = { engagement_key: KEY, title: 'Sunday', participant_count: 3 }
  queryClient.setQueryData(engagementKeys.detail(KEY), { engagement, detail: {} })
  mockJoin.mockResolvedValue({ entry: { status: 'active' }, engagement: { participant_count: 4 } })
  const join = renderHook(() => useJoinEngagement(), { wrapper })
  act(() => join.result.current.mutate({ engagement_key: KEY, cost: 0, paidFrom: 'cash' }))
  await waitFor(() => expect(join.result.current.isSuccess).toBe(true))
  expect(queryClient.getQueryData(engagementKeys.detail(KEY))).toEqual({
    engagement: { ...engagement, participant_count: 4, my_entry: { status: 'active' } },
    detail: {},
  })
})
