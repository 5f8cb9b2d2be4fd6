/*
 * Follows orders with `useOrderOutcome` while `getOrderActivity` is mocked and the clock is fake.
 * Each test sets the activity that the service reports, moves the clock past one of the hook's
 * time limits and reads the outcome. So the polling and the rules of `outcomeOf` are tested
 * together.
 */
import type { OrderActivity, OrderActivityEvent } from '@quorvex/api'
import { PORTFOLIO_KEY } from '@quorvex/exchange/books'
import { watchRecords } from '@quorvex/frame/freshness'
import { notifyManager, QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { OrderSide } from './orderOutcome'
import { useOrderOutcome } from './useOrderOutcome'

const mockGetOrderActivity = jest.fn<Promise<OrderActivity>, [string]>()
// Jest runs this before the constant above is initialised, so the mock is only looked up when the
// function is called.
jest.mock('@quorvex/api', () => ({ getOrderActivity: (id: string) => mockGetOrderActivity(id) }))

// React Query normally notifies its observers from a timer, which the fake clock would hold back.
// A microtask runs without moving the clock.
notifyManager.setScheduler(queueMicrotask)

/**
 * Fills of the same amount share an id, which doesn't matter to `outcomeOf`.
 */
const filled = (amount: number, price: number): OrderActivityEvent => ({
  id: `${amount}`,
  kind: 'filled',
  amount,
  price,
})
const sold = (order_id: number, amount: number, contracts: number): OrderActivityEvent => ({
  id: `${order_id}`,
  kind: 'sale_filled',
  order_id,
  amount,
  contracts,
  price: amount / contracts,
})
const buy = (open_amt: number, activity: OrderActivityEvent[] = []): OrderActivity => ({
  order: { order_id: 1, open_amt },
  activity,
})
/**
 * The open part of a sale is found among the position's resting sell orders, not in `order`. A
 * sale with nothing open is missing from that list.
 */
const sale = (open_amt: number, activity: OrderActivityEvent[]): OrderActivity => ({
  entry: {
    order_context_hash: 'a',
    resting_sell_orders: open_amt > 0 ? [{ order_id: 1, price: 0.5, open_amt }] : [],
  },
  activity,
})

let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)
/**
 * The async variant also lets promises settle between timers, so mocked responses reach the hook.
 */
const advance = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

/**
 * `followNext` gives the same mounted hook another order, which shows whether anything is carried
 * over from the first.
 */
function follow(side: OrderSide = 'buy') {
  const { result, rerender } = renderHook(({ id }: { id: number }) => useOrderOutcome(id, side), {
    wrapper,
    initialProps: { id: 1 },
  })
  return { outcome: () => result.current, followNext: () => rerender({ id: 2 }) }
}

beforeEach(() => {
  jest.useFakeTimers()
  mockGetOrderActivity.mockReset()
  // Without retries, a failed request counts as failed at once, and only the hook's own polling
  // repeats it.
  queryClient = new QueryClient({ defaultOptions: { queries: { retry: false } } })
})

test('a market order is reported as filled after the first response, with its average price', async () => {
  // The average is weighted by contracts: $5 at 0.25 buys 20 and $5 at 0.5 buys 10, so $10 for 30
  // contracts makes 33 cents, not the 37.5 halfway between the prices.
  mockGetOrderActivity.mockResolvedValue({
    ...buy(0, [filled(5, 0.25), filled(5, 0.5)]),
    entry: { order_context_hash: 'a', contracts: 0, position_price: 0.33 },
  })
  const { outcome } = follow()
  expect(outcome().kind).toBe('working')
  await advance(1)
  expect(outcome()).toMatchObject({
    kind: 'filled',
    filledAmount: 10,
    filledPriceCents: 33,
    positionPriceCents: 33,
    contracts: undefined,
  })
  // A completely filled order has ended, so polling stops after the first response.
  await advance(5_000)
  expect(mockGetOrderActivity).toHaveBeenCalledTimes(1)
})

test('an unfilled order is only reported as resting after 1.2 seconds, and can still fill later', async () => {
  mockGetOrderActivity.mockResolvedValue(buy(25))
  const { outcome } = follow()
  // The response with the open amount is already there, but a market order might still be filling.
  await advance(1_199)
  expect(outcome().kind).toBe('working')
  await advance(1)
  expect(outcome()).toMatchObject({ kind: 'resting', restingAmount: 25 })

  mockGetOrderActivity.mockResolvedValue(buy(15, [filled(10, 0.4)]))
  await advance(600)
  expect(outcome()).toMatchObject({ kind: 'partial', filledAmount: 10, restingAmount: 15 })
})

test('a late fill shows because a change of the portfolio refetches the order', async () => {
  mockGetOrderActivity.mockResolvedValue(buy(25))
  const stop = watchRecords(queryClient)
  const { outcome } = follow()
  // Polling has stopped by now, since 8 seconds have passed and there is data. Only a refetch from
  // outside can show the fill.
  await advance(9_000)
  mockGetOrderActivity.mockClear().mockResolvedValue(buy(0, [filled(25, 0.4)]))

  // A change to another record must not refetch the order.
  queryClient.setQueryData(['wallet', 'balance'], {})
  await advance(2_000)
  expect(mockGetOrderActivity).not.toHaveBeenCalled()

  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: {} })
  await advance(1)
  expect(outcome().kind).toBe('filled')
  stop()
})

test('an order’s result is unknown while the requests for it fail, and polling continues', async () => {
  mockGetOrderActivity.mockRejectedValue(new Error('Network Error'))
  const { outcome, followNext } = follow()
  await advance(7_999)
  expect(outcome().kind).toBe('working')
  await advance(1)
  expect(outcome().kind).toBe('unknown')
  mockGetOrderActivity.mockResolvedValue(buy(0, [filled(25, 0.4)]))
  // After the time-out, polling goes on every 5 seconds as long as there is no data at all.
  await advance(5_000)
  expect(outcome().kind).toBe('filled')

  // This request never settles, so the second order has no data. It is working, not unknown,
  // because the time-out was recorded for the first order's id.
  mockGetOrderActivity.mockReturnValue(new Promise(() => undefined))
  followNext()
  expect(outcome().kind).toBe('working')
})

/**
 * The open amount stays at 25 on purpose: an ended order must still report nothing as resting.
 */
const ended = (cancel_type: string, activity: OrderActivityEvent[] = []): OrderActivity => ({
  order: { order_id: 1, open_amt: 25, status: 'cancelled', cancel_type },
  activity,
})
const saleEnded: OrderActivityEvent = { id: 'end', kind: 'sale_expired', order_id: 1 }

test.each([
  ['an expired order to buy', 'buy', ended('expired'), 'unfilled', 'expired'],
  ['a cancelled order to buy', 'buy', ended('cancelled'), 'unfilled', 'cancelled'],
  ['an expired part of a buy', 'buy', ended('expired', [filled(5, 0.4)]), 'partial', 'expired'],
  ['an expired sale', 'sell', sale(0, [saleEnded]), 'unfilled', 'expired'],
  ['an expired part of a sale', 'sell', sale(0, [sold(1, 3, 6), saleEnded]), 'partial', 'expired'],
] as const)('%s is no longer open', async (_what, side, activity, kind, ending) => {
  mockGetOrderActivity.mockResolvedValue(activity)
  const { outcome } = follow(side)
  // An ending is reported with the first response, without the wait of 1.2 seconds that a resting
  // order needs.
  await advance(1)
  expect(outcome()).toMatchObject({ kind, ending, restingAmount: 0 })
})

// Order 7 is another sale of the same position, so its fills must not count. In the last case, the
// filled amount is 5 and not 14.
test.each([
  ['has only its own fills', sale(10, [sold(7, 5, 10)]), { kind: 'resting', restingAmount: 10 }],
  [
    'is partly filled by its own fill',
    sale(4, [sold(1, 3, 6)]),
    { kind: 'partial', contractsSold: 6, restingAmount: 4 },
  ],
  [
    'is completely filled by its own fill',
    sale(0, [sold(1, 5, 10), sold(7, 9, 9)]),
    { kind: 'filled', filledAmount: 5 },
  ],
])('a sale %s', async (_what, activity, expected) => {
  mockGetOrderActivity.mockResolvedValue(activity)
  const { outcome } = follow('sell')
  await advance(1_200)
  expect(outcome()).toMatchObject(expected)
})
