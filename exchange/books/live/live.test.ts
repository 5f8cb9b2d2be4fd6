/*
 * Checks how the difference between two portfolio entries becomes a toast text, and how pushes,
 * the player's own writes and refetches end up in the cached portfolio. The first tests compare
 * plain entries without a cache. The push tests get a new QueryClient and handler each time, and
 * move fake time forward because the handler writes only when its batch timer fires. The last two
 * tests run on real timers with clients of their own.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { invalidateAfterWrite, watchRecords } from '@quorvex/frame/freshness'
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import type { PortfolioBooks } from '../portfolioBooks'
import { PORTFOLIO_KEY, portfolioQuery } from '../usePortfolio'
import { patchEntries } from '../writeEntries'
import { describeChange, orderIdFor, toastTextFor } from './changes'
import { createPushHandler } from './usePortfolioRealtime'

const mockGetPortfolio = jest.fn()
// Jest lifts this call above the imports, so the factory can run before mockGetPortfolio has its
// value. The arrow function reads it only when the portfolio is fetched.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPortfolioV2: () => mockGetPortfolio(),
}))

function entry(fields: Partial<PortfolioEntry> = {}): PortfolioEntry {
  return { order_context_hash: 'a', title: 'Foxes win', ...fields }
}

const resting = (order_id: number) => ({ order_id, open_amt: 5, price: 0.4 })
const fill = (position_id: number, order_id: number) => ({
  position_id,
  order_id,
  position: 4,
  price: 0.4,
})
const held = entry({ position: 25, cash_from_sales: 2 })
const working = entry({ resting_buy_orders: [resting(1), resting(2), resting(3)] })

// Amounts come from the difference between the two entries. The fill with its own price adds 54 −
// 25 = 29 contracts for 20.15 − 10 = 10.15 dollars, so 35¢ each, although the position averages
// 37¢. The sale from 25 to 5 contracts raises cash_from_sales from 2 to 13, so it reports 11
// dollars. A held position that becomes null counts as sold if a sell order was resting, and stays
// silent if none was.
test.each<[string, PortfolioEntry | undefined, PortfolioEntry | null, string | undefined]>([
  [
    'an order that fills completely is announced as a fill',
    working,
    entry({ position: 12.4, position_price: 0.396 }),
    'Filled · Foxes win — 12 @ 40¢',
  ],
  [
    'a fill is announced with its own price, not with the average of the position',
    { ...held, invested: 10 },
    entry({ position: 54, position_price: 0.37, invested: 20.15 }),
    'Filled · Foxes win — 29 @ 35¢',
  ],
  [
    'a sale is announced with its proceeds',
    { ...held, invested: 13.75 },
    entry({ position: 5, cash_from_sales: 13, invested: 2.75 }),
    'Sold · Foxes win — 20 contracts for $11.00',
  ],
  ['a sale without proceeds names no amount', held, entry(), 'Sold · Foxes win — 25 contracts'],
  [
    'a sale of the whole position is announced',
    { ...held, resting_sell_orders: [resting(4)] },
    null,
    'Sold · Foxes win — 25 contracts',
  ],
  ['the settlement of a game isn’t announced', held, null, undefined],
  [
    'the end of one order is announced',
    working,
    { ...working, resting_buy_orders: [resting(1), resting(2)] },
    'Order no longer working · Foxes win',
  ],
  ['three ended orders share one message', working, null, '3 orders no longer working · Foxes win'],
  ['a rounding difference isn’t announced', held, { ...held, position: 25.0001 }, undefined],
])('%s', (_case, previous, next, expected) => {
  const change = describeChange(previous, next)
  expect(change && toastTextFor(change, 'Foxes win')).toBe(expected)
})

test('a change in the portfolio is linked to the order that caused it', () => {
  const orderOf = (previous: PortfolioEntry, next: PortfolioEntry) => {
    const change = describeChange(previous, next)
    return change && orderIdFor(change, previous, next)
  }
  const before = entry({ position: 5, positions: [fill(7, 1)] })
  // Position 8 is absent from the earlier entry, so its order 2 is the cause.
  const more = entry({ position: 9, positions: [fill(7, 1), fill(8, 2)] })
  expect(orderOf(before, more)).toBe('2')
  // No fill is new, so the first one is the best guess.
  expect(orderOf(before, { ...more, positions: [fill(7, 1)] })).toBe('1')
  expect(orderOf(working, { ...working, resting_buy_orders: [resting(1), resting(3)] })).toBe('2')
  expect(orderOf(held, entry({ position: 5 }))).toBeUndefined()
})

describe('a push about the portfolio', () => {
  let queryClient: QueryClient
  let push: ReturnType<typeof createPushHandler>
  const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  /** Returns the portfolio once the batch of pushes has been written. */
  const written = () => {
    // Has to cover BATCH_MS, counted from the first push of a batch; with less, the cache would
    // still hold the old entries.
    jest.advanceTimersByTime(20)
    return books()
  }

  beforeEach(() => {
    jest.useFakeTimers()
    queryClient = new QueryClient()
    queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: { a: working }, FREE: { a: working } })
    push = createPushHandler(queryClient)
  })
  afterEach(() => {
    queryClient.clear()
    jest.useRealTimers()
  })

  test('updates only its own book and returns what has changed', () => {
    const news = push('a', { entry: null, market_type: 'FREE' })
    expect(news).toMatchObject({ change: { kind: 'gone', orders: 3 }, title: 'Foxes win' })
    expect(written()).toEqual({ FOR_MONEY: { a: working }, FREE: {} })
  })

  test('isn’t announced for six seconds after the player’s own action on the same outcome', () => {
    patchEntries(queryClient, [{ hash: 'a', entry: held }])
    jest.advanceTimersByTime(6_000)
    // After exactly 6,000 ms the push still counts as an echo. That silences only the notice; the
    // entry is written all the same.
    expect(push('a', { entry: { ...held, position: 30 } })).toBeUndefined()
    expect(written()?.FOR_MONEY.a?.position).toBe(30)
    // The call of written() has moved the clock on to 6,020 ms, past the quiet period, so this
    // push is announced.
    expect(push('a', { entry: { ...held, position: 35 } })?.change.kind).toBe('filled')
  })

  test('is written in one batch with hundreds of others, so that observers are updated only once', () => {
    const read = jest.fn(() => null)
    const query = { ...portfolioQuery, staleTime: Number.POSITIVE_INFINITY, select: read }
    const unsubscribe = new QueryObserver(queryClient, query).subscribe(() => {})
    const hashes = Array.from({ length: 300 }, (_, place) => `outcome ${place}`)
    read.mockClear()
    patchEntries(
      queryClient,
      hashes.map(hash => ({ hash, entry: working })),
    )
    expect(read).toHaveBeenCalledTimes(1)
    // All 300 pushes are collected before the timer fires, so a single write removes them and the
    // count of reads goes from 1 to 2.
    for (const hash of hashes) push(hash, { entry: null })
    expect(written()?.FOR_MONEY).toEqual({ a: working })
    expect(read).toHaveBeenCalledTimes(2)
    unsubscribe()
  })

  test('that follows another one about the same outcome is announced with only the new contracts', () => {
    // The clock stands still between the two pushes, so the second is compared with the pending 30
    // and not with the cache, which has no entry b yet: 35 − 30 = 5.
    const contracts = [30, 35].map(position => push('b', { entry: { ...held, position } })?.change)
    expect(contracts).toMatchObject([{ contracts: 30 }, { contracts: 5 }])
    expect(written()?.FOR_MONEY.b?.position).toBe(35)
  })

  test('isn’t written or announced before the portfolio has loaded', () => {
    queryClient.clear()
    expect(push('a', { entry: held })).toBeUndefined()
    expect(written()).toBeUndefined()
  })

  test('isn’t overwritten by a fetch of the portfolio that was in flight', async () => {
    let answer: (portfolio: object) => void = () => undefined
    mockGetPortfolio.mockReturnValue(new Promise(resolve => (answer = resolve)))
    // With the 15 seconds of portfolioQuery, fetchQuery would return the data set in beforeEach;
    // zero forces a real fetch.
    const end = queryClient.fetchQuery({ ...portfolioQuery, staleTime: 0 })
    push('a', { entry: held })
    answer({ portfolio: { a: working } })
    // The answer is stored while the push still waits for its batch timer, so the write that
    // written() triggers lands on top of it.
    await end
    expect(written()?.FOR_MONEY.a).toEqual(held)
  })
})

test('two cancellations both take effect if their responses arrive in reverse order', async () => {
  const queryClient = new QueryClient()
  mockGetPortfolio.mockResolvedValue({ portfolio: { a: working } })
  const unsubscribe = new QueryObserver(queryClient, portfolioQuery).subscribe(() => {})
  const resting = () =>
    queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)?.FOR_MONEY.a?.resting_buy_orders?.length
  const waitForResponses = () => new Promise(resolve => setTimeout(resolve))
  await waitForResponses()

  const [first, second, third] = working.resting_buy_orders ?? []
  const answer = (left: (typeof first)[]) => {
    const entry = { ...working, resting_buy_orders: left.flatMap(each => each ?? []) }
    patchEntries(queryClient, [{ hash: 'a', entry }])
    return invalidateAfterWrite(queryClient, 'order')
  }
  // The server has carried out both cancellations by now, so a refetch returns only the third
  // order.
  mockGetPortfolio.mockResolvedValue({
    portfolio: { a: { ...working, resting_buy_orders: [third] } },
  })
  void answer([third])
  expect(resting()).toBe(1)
  // Two responses never arrive in the same microtask.
  await null
  // This response still lists the second order, because it was made before the other cancellation.
  // As the last word it would leave two orders in the cache; the refetch brings the count back to
  // one.
  void answer([second, third])
  // Wait for the refetch in flight, then for the next one.
  await waitForResponses()
  await waitForResponses()
  expect(resting()).toBe(1)
  unsubscribe()
  queryClient.clear()
})

test('the popular board is refetched when the player’s own offers change', () => {
  const queryClient = new QueryClient()
  const stop = watchRecords(queryClient)
  const popular = ['board', 'popular', 10] as const
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: {} })
  queryClient.setQueryData(popular, { contests: [] })
  patchEntries(queryClient, [{ hash: 'a', entry: working }])
  // Nothing observes the board here, so invalidating it only sets this flag and no refetch clears
  // it.
  expect(queryClient.getQueryState(popular)?.isInvalidated).toBe(true)
  stop()
  queryClient.clear()
})
