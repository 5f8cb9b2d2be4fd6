import { type PlaceOrderRequest, type PortfolioEntry, UnansweredError } from '@quorvex/api'
import { isNarrated, PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import { useLocationStore } from '@quorvex/exchange/location'
import { makeQueryClient } from '@quorvex/frame/queries'
import { toast } from '@quorvex/ui'
import {
  notifyManager,
  onlineManager,
  type QueryClient,
  QueryClientProvider,
  useQuery,
} from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useAcceptH2H } from '../challenges/useHeadToHead'
import { usePlaceOrder, useSellOrder } from '../trades/useSubmitOrder'
import { useBulkCancelOrders, useCancelOrder } from '../useCancelOrders'
import { UnknownResult } from './findOrder'

const mockSend = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  placeOrderV2: (order: unknown) => mockSend('buy', order),
  sellOrderV2: (order: unknown) => mockSend('sell', order),
  cancelOrderV2: (order: unknown) => mockSend('cancel', order),
  acceptH2HV2: (id: unknown) => mockSend('accept', id),
  bulkCancelOrdersV2: (ids: unknown) => mockSend('cancel', ids),
}))

const BUY: PlaceOrderRequest = {
  order_context_hash: 'a',
  price: 0.4,
  amount: 20,
  market_type: 'FOR_MONEY',
  expire_time: '2026-03-05T19:30:00.000Z',
}
const HERE = { latitude: 39.74, longitude: -104.99 }

const entry = (market_type: PortfolioEntry['market_type'], position = 5): PortfolioEntry => ({
  order_context_hash: 'a',
  market_type,
  position,
})

// Within `act`, not after it.
notifyManager.setScheduler(queueMicrotask)

let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)
const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)

/** Runs one of the writes and gives the words of its failure, if it fails. */
async function run<Request>(
  useWrite: () => { mutateAsync: (request: Request) => Promise<unknown> },
  request: Request,
): Promise<string | undefined> {
  const { result } = renderHook(useWrite, { wrapper })
  let failure: string | undefined
  await act(async () => {
    await result.current.mutateAsync(request).catch(error => {
      failure = error.message
    })
  })
  return failure
}

beforeEach(() => {
  mockSend.mockReset().mockResolvedValue({})
  jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  queryClient = makeQueryClient()
  queryClient.setQueryData(PORTFOLIO_KEY, {
    FOR_MONEY: { a: entry('FOR_MONEY') },
    FREE: { a: entry('FREE') },
  })
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
afterEach(() => queryClient.clear())

test('real money goes out with the position, practice coins without it', async () => {
  await run(usePlaceOrder, BUY)
  expect(mockSend).toHaveBeenLastCalledWith('buy', { ...BUY, location: HERE })

  useLocationStore.setState({ status: 'blocked' })
  await run(usePlaceOrder, { ...BUY, market_type: 'FREE' })
  expect(mockSend.mock.lastCall[1]).toEqual({ ...BUY, market_type: 'FREE' })

  useLocationStore.setState({ status: 'allowed' })
  const { market_type, expire_time, ...sale } = BUY
  await run(useSellOrder, sale)
  expect(mockSend).toHaveBeenLastCalledWith('sell', {
    ...sale,
    expire_time: expect.any(String),
    location: HERE,
  })
})

test('a blocked state stops a real-money order before it is sent', async () => {
  jest.spyOn(useLocationStore.getState(), 'resolve').mockResolvedValueOnce({
    status: 'blocked',
    legal: false,
    needsPermission: false,
    reason: 'Not in Utah.',
  })
  expect(await run(usePlaceOrder, BUY)).toBe('Not in Utah.')
  expect(mockSend).not.toHaveBeenCalled()
  expect(toast.error).toHaveBeenCalledWith(
    "Order didn't go through — Not in Utah.",
    expect.anything(),
  )
})

test('a real-money challenge is taken on only where that is lawful, practice anywhere', async () => {
  jest.spyOn(useLocationStore.getState(), 'resolve').mockResolvedValueOnce({
    status: 'blocked',
    legal: false,
    needsPermission: false,
    reason: 'Not in Utah.',
  })
  expect(await run(useAcceptH2H, { order_id: 4 })).toBe('Not in Utah.')
  expect(mockSend).not.toHaveBeenCalled()
  expect(await run(useAcceptH2H, { order_id: 4, market_type: 'FREE' })).toBeUndefined()
  expect(mockSend).toHaveBeenCalledWith('accept', 4)
})

test.each([
  [{ error: 'Market closed', message: 'Try later' }, 'Market closed'],
  [{ message: 'Try later' }, 'Try later'],
  [{}, 'Order was not placed'],
])('an answer that refuses the order with %j is a failure', async (words, expected) => {
  const before = books()
  mockSend.mockResolvedValue({
    ...words,
    placement_status: 'failed',
    order_context_hash: 'a',
    portfolio_entry: null,
  })
  expect(await run(usePlaceOrder, BUY)).toBe(expected)
  expect(books()).toBe(before)
})

describe('when the answer gets lost', () => {
  const before = entry('FOR_MONEY')
  const bought = { ...before, closed_buy_orders: [{ order_id: 8 }] }
  const sold = { ...before, cash_from_sales: 3 }

  beforeEach(() => jest.useFakeTimers())
  afterEach(() => jest.useRealTimers())

  /** Sends an order whose answer never comes, while the books read as given, one after the other. */
  async function lose(
    useWrite: () => {
      mutate: (order: PlaceOrderRequest) => void
      data?: unknown
      error: Error | null
      isPending: boolean
    },
    reads: (PortfolioEntry | undefined)[],
  ) {
    mockSend.mockRejectedValue(new UnansweredError('Network Error'))
    const queryFn = async () => {
      const a = reads.length > 1 ? reads.shift() : reads[0]
      if (!a) throw new Error('No connection')
      return { FOR_MONEY: { a }, FREE: {} }
    }
    const books = { queryKey: PORTFOLIO_KEY, queryFn, staleTime: 60_000, retry: false }
    renderHook(() => useQuery(books), { wrapper })
    const { result } = renderHook(useWrite, { wrapper })
    act(() => result.current.mutate(BUY))
    await act(() => jest.advanceTimersByTimeAsync(1_000))
    return result
  }

  test.each([
    ['buy', usePlaceOrder, bought, [8]],
    ['sale', useSellOrder, sold, []],
  ] as const)('a %s that stands counts as placed', async (_what, useWrite, after, order_ids) => {
    const result = await lose(useWrite, [before, undefined, after])
    expect(result.current).toMatchObject({ isPending: true, isUnanswered: true })
    await act(() => jest.advanceTimersByTimeAsync(3_000))
    expect(result.current.data).toMatchObject({ order_context: { order_ids } })
    expect(mockSend).toHaveBeenCalledTimes(1)
  })

  test('it fails only once the books show that it doesn’t stand', async () => {
    const result = await lose(usePlaceOrder, [undefined, undefined, undefined, undefined, before])
    await act(() => jest.advanceTimersByTimeAsync(4_000))
    expect(result.current.isPending).toBe(true)
    await act(() => jest.advanceTimersByTimeAsync(3_000))
    expect(result.current.error?.message).toMatch('Nothing was spent.')
  })

  test('without earlier books nobody can tell, and it isn’t offered again', async () => {
    queryClient.removeQueries()
    const result = await lose(usePlaceOrder, [undefined])
    expect(result.current.error).toBeInstanceOf(UnknownResult)
  })
})

test.each([
  ['gone', [], undefined, 'Order cancelled.'],
  ['still working', [{ order_id: 1, price: 0.4, open_amt: 5 }], 'Network Error', undefined],
])(
  'a cancellation whose answer gets lost is told by the books: %s',
  async (_what, resting_buy_orders, failure, told) => {
    const tellSuccess = jest.mocked(toast.success).mockClear()
    mockSend.mockRejectedValue(new UnansweredError('Network Error'))
    const a = { ...entry('FREE'), resting_buy_orders }
    const queryFn = async () => ({ FOR_MONEY: {}, FREE: { a } })
    renderHook(() => useQuery({ queryKey: PORTFOLIO_KEY, queryFn, staleTime: 60_000 }), { wrapper })
    expect(await run(useCancelOrder, { order_id: '1' })).toBe(failure)
    expect(books()?.FREE).toEqual({ a })
    expect(tellSuccess.mock.lastCall?.[0]).toBe(told)
  },
)

test('an order is never held back until the connection returns', async () => {
  onlineManager.setOnline(false)
  await run(usePlaceOrder, BUY).finally(() => onlineManager.setOnline(true))
  expect(mockSend).toHaveBeenCalledTimes(1)
})

test.each([
  ['practice', 'FREE', 'FOR_MONEY'],
  ['real-money', 'FOR_MONEY', 'FREE'],
] as const)('a %s outcome that is gone leaves only its own book', async (_what, unit, other) => {
  mockSend.mockResolvedValue({ order_context_hash: 'a', portfolio_entry: null })
  const kept = books()?.[other]
  await run(useCancelOrder, { order_id: 1, market_type: unit })
  expect(mockSend).toHaveBeenCalledWith('cancel', { order_id: 1 })
  expect(books()?.[unit]).toEqual({})
  expect(books()?.[other]).toBe(kept)
  expect(toast.success).toHaveBeenCalledWith('Order cancelled.')
})

test('what is pushed while an order is being cancelled is no news to its player', async () => {
  const working = {
    ...entry('FREE'),
    resting_buy_orders: [{ order_id: 1, price: 0.4, open_amt: 5 }],
  }
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: { a: working } })
  const wasSilent: boolean[] = []
  mockSend.mockImplementation(async () => {
    wasSilent.push(isNarrated('a'))
    return {}
  })
  await run(useCancelOrder, { order_id: '1' })
  await run(useBulkCancelOrders, { order_ids: [1] })
  expect([...wasSilent, isNarrated('a')]).toEqual([true, true, false])
})

test.each([
  [{ cancelled: [1], skipped: [] }, '1 order cancelled'],
  [{ cancelled: [1, 2], skipped: [3] }, '2 orders cancelled · 1 could not be'],
  [{ skipped: [1, 2] }, '0 orders cancelled · 2 could not be'],
])('cancelling several is told: %j', async (answer, expected) => {
  mockSend.mockResolvedValue({ ...answer, portfolio_entries: { a: entry('FREE', 9), b: null } })
  await run(useBulkCancelOrders, { order_ids: [1, 2, 3], market_type: 'FREE' })
  expect(toast.success).toHaveBeenCalledWith(expected)
  expect(books()?.FREE).toEqual({ a: entry('FREE', 9) })
})
