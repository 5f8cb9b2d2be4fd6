/*
 * Runs the hooks that buy, sell, cancel and accept challenges against a mocked API, and checks
 * what is sent, which toasts appear and what the cached books hold afterwards. The mocked
 * endpoints share one mock function whose first argument names the action, so a test sets the
 * answer and reads the request in one place. Before each test the mock, the query client, both
 * books and the location are set up afresh; the service's clock and the online state are shared,
 * so tests that change them put them back.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { isNarrated, PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useLocationStore } from '@quorvex/exchange/location'
import { makeQueryClient } from '@quorvex/frame/queries'
import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { storage } from '@quorvex/platform/storage'
import { toast } from '@quorvex/ui'
import {
  notifyManager,
  onlineManager,
  type QueryClient,
  QueryClientProvider,
} from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { type Buy, usePlaceOrder } from '../buying/usePlaceOrder'
import { useBulkCancelOrders, useCancelOrder } from '../cancelling/useCancelOrders'
import { SENT_CHALLENGES_KEY } from '../challenges/sentChallenges'
import { useAcceptH2H } from '../challenges/useHeadToHead'
import { useSellOrder } from '../selling/useSellOrder'

const mockSend = jest.fn()
// Jest lifts this call above the imports, so the factory can run before mockSend has a value. The
// arrow functions put off reading it until an endpoint is called.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  placeOrderV2: (order: unknown) => mockSend('buy', order),
  sellOrderV2: (order: unknown) => mockSend('sell', order),
  cancelOrderV2: (order: unknown) => mockSend('cancel', order),
  acceptH2HV2: (id: unknown) => mockSend('accept', id),
  bulkCancelOrdersV2: (ids: unknown) => mockSend('cancel', ids),
  getOrderActivity: (id: unknown) => mockSend('activity', id),
}))

const approval = { paidFrom: 'cash' } as PaymentApproval
const BUY: Buy = {
  order_context_hash: 'a',
  price: 0.4,
  amount: 20,
  expire_time: '2099-03-05T19:30:00.000Z',
  approval,
}
const CHALLENGE = { order_id: 4, order_context_hash: 'a', approval }
const HERE = { latitude: 39.74, longitude: -104.99 }

const entry = (market_type: PortfolioEntry['market_type'], position = 5): PortfolioEntry => ({
  order_context_hash: 'a',
  market_type,
  position,
})

// Notify the cache's observers in a microtask, so that it happens within `act`.
notifyManager.setScheduler(queueMicrotask)

/**
 * Replaced before each test. The wrapper and books() read the variable when they run, so they meet
 * the current client.
 */
let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)
const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)

/** Runs one of the writes. Returns the error message if it fails. */
async function run<Request>(
  useWrite: () => { mutateAsync: (request: Request) => Promise<unknown> },
  request: Request,
): Promise<string | undefined> {
  const { result } = renderHook(useWrite, { wrapper })
  let failure: string | undefined
  await act(async () => {
    // The rejection is caught inside act, so a refused write ends as a message to compare instead
    // of failing the test. An undefined result therefore means that the write succeeded.
    await result.current.mutateAsync(request).catch(error => {
      failure = error.message
    })
  })
  return failure
}

beforeEach(() => {
  // Resetting also drops answers queued by an earlier test. The default answer is an accepted
  // order, so tests about the request needn't set one.
  mockSend.mockReset().mockResolvedValue({ placement_status: 'placed' })
  jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  queryClient = makeQueryClient()
  // Both books hold the same outcome, so a change that lands in the wrong one shows up.
  queryClient.setQueryData(PORTFOLIO_KEY, {
    FOR_MONEY: { a: entry('FOR_MONEY') },
    FREE: { a: entry('FREE') },
  })
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
afterEach(() => queryClient.clear())

test('on a device whose clock is ahead, an order is sent if it hasn’t expired by the service’s clock', async () => {
  const serviceNow = Date.now() - 600_000
  learnServiceTime(new Date(serviceNow).toUTCString())
  // The service's clock is ten minutes behind the device's, and the order expires five minutes
  // after the service's now. By the device's clock it expired five minutes ago.
  const expire_time = new Date(serviceNow + 300_000).toISOString()
  expect(await run(usePlaceOrder, { ...BUY, expire_time })).toBeUndefined()
  expect(mockSend).toHaveBeenCalledTimes(1)
  // The learned time outlives the test, so it is set back to the device's clock for the tests that
  // follow.
  learnServiceTime(new Date().toUTCString())
})

test('the balance that pays decides whether an order is for real money, and then it contains the device’s position', async () => {
  const { approval: _approval, ...order } = BUY
  const buyFrom = async (paidFrom: PaymentApproval['paidFrom']) => {
    await run(usePlaceOrder, { ...order, approval: { paidFrom } as PaymentApproval })
    // The first argument is the action's name, so the order itself is the second.
    return mockSend.mock.lastCall[1]
  }
  const real = { ...order, market_type: 'FOR_MONEY', location: HERE }
  expect(await buyFrom('cash')).toEqual({ ...real, promo: false })
  expect(await buyFrom('promo')).toEqual({ ...real, promo: true })

  // A practice order goes out even from a blocked location. The expected object has no location;
  // toEqual would also accept one that is undefined.
  useLocationStore.setState({ status: 'blocked' })
  expect(await buyFrom('zelto')).toEqual({ ...order, market_type: 'FREE', promo: false })

  useLocationStore.setState({ status: 'allowed' })
  // The sale is requested without an expiry, so the string expected below has to be added by the
  // hook.
  const { expire_time, ...sale } = order
  await run(useSellOrder, { ...sale, approval })
  expect(mockSend).toHaveBeenLastCalledWith('sell', {
    ...sale,
    expire_time: expect.any(String),
    location: HERE,
  })
})

test('a real-money order isn’t sent from a blocked location', async () => {
  // Only the next location check gives this answer. Its reason must reach both the error and the
  // toast.
  jest.spyOn(useLocationStore.getState(), 'resolve').mockResolvedValueOnce({
    status: 'blocked',
    legal: false,
    needsPermission: false,
    reason: 'Not in Utah.',
  })
  expect(await run(usePlaceOrder, BUY)).toBe('Not in Utah.')
  expect(mockSend).not.toHaveBeenCalled()
  expect(toast.error).toHaveBeenCalledWith("Order didn't go through — Not in Utah.")
})

test('an order is only recorded as sent after the location check', async () => {
  const isRecorded = async () => (await storage.get('openWrites'))?.includes('buy') ?? false
  // Filled at two moments, during the location check and during the request. The expected false,
  // then true, shows that an order stopped by its location would leave no record of having been
  // sent.
  const recordedStates: boolean[] = []
  jest.spyOn(useLocationStore.getState(), 'resolve').mockImplementationOnce(async () => {
    recordedStates.push(await isRecorded())
    return { status: 'allowed', legal: true, needsPermission: false, coords: HERE }
  })
  mockSend.mockImplementationOnce(async () => {
    recordedStates.push(await isRecorded())
    return { placement_status: 'placed' }
  })
  expect(await run(usePlaceOrder, BUY)).toBeUndefined()
  expect(recordedStates).toEqual([false, true])
})

test('a real-money challenge can only be accepted at an allowed location, a practice challenge anywhere', async () => {
  useLocationStore.setState({ status: 'blocked' })
  // The challenge names no market type here and is still held back, so a missing type counts as
  // real money.
  expect(await run(useAcceptH2H, CHALLENGE)).toMatch('location')
  expect(mockSend).not.toHaveBeenCalled()
  expect(await run(useAcceptH2H, { ...CHALLENGE, marketType: 'FREE' })).toBeUndefined()
  expect(mockSend).toHaveBeenCalledWith('accept', 4)
})

test('a new challenge is added to the list of sent challenges at once, even while the list is being fetched', async () => {
  // Challenge 1 belongs to outcome b and the others to a, so the expected list has to be gathered
  // from two entries.
  const challenge = (order_id: number, direction = 'sent') => ({
    ...{ order_id, direction, order_context_hash: order_id === 1 ? 'b' : 'a' },
    status: 'pending',
  })
  const earlier = { ...entry('FOR_MONEY'), order_context_hash: 'b', h2h_challenges: [challenge(1)] }
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: { b: earlier }, FREE: {} })
  const h2h_challenges = [challenge(2), challenge(3, 'received')]
  mockSend.mockResolvedValue({ portfolio_entry: { ...entry('FOR_MONEY'), h2h_challenges } })
  const listed = () => queryClient.getQueryData(SENT_CHALLENGES_KEY)
  await run(usePlaceOrder, BUY)
  // A buy without a challenge id doesn't create the list.
  expect(listed()).toBeUndefined()

  // Takes over the promise's resolve function, so the test decides when the fetch ends.
  let answer = (_list: object) => {}
  const queryFn = () =>
    new Promise<object>(resolve => {
      answer = resolve
    })
  // Deliberately not awaited yet: the next order has to be answered while this fetch is still
  // open.
  const read = queryClient.fetchQuery({ queryKey: SENT_CHALLENGES_KEY, queryFn })
  await run(usePlaceOrder, { ...BUY, h2h_id: '7' })
  // Challenge 3 was received, not sent, so it stays out although it came in the same entry.
  expect(listed()).toEqual({ h2h_challenges: [challenge(1), challenge(2)] })
  // This fetch started before the new challenge was sent, so its response lacks that challenge. The other
  // challenge has been withdrawn since, and must not return to the list.
  queryClient.setQueryData(PORTFOLIO_KEY, {
    FOR_MONEY: { a: { ...entry('FOR_MONEY'), h2h_challenges } },
    FREE: {},
  })
  answer({ h2h_challenges: [] })
  await read
  await act(async () => undefined)
  // The late response was empty. Challenge 2 is put back from the books, while challenge 1 stays
  // away because its entry has left them.
  expect(listed()).toEqual({ h2h_challenges: [challenge(2)] })
})

test.each([
  [{ error: 'Market closed', message: 'Try later' }, 'Market closed'],
  [{ message: 'Try later' }, 'Try later'],
  [{}, 'Order was not placed'],
])(
  'a successful response that refuses the order with %j causes the error "%s"',
  async (words, expected) => {
    const before = books()
    mockSend.mockResolvedValue({
      ...words,
      placement_status: 'failed',
      order_context_hash: 'a',
      portfolio_entry: null,
    })
    expect(await run(usePlaceOrder, BUY)).toBe(expected)
    // Compares identity: a refusal must not touch the books, although its null entry would remove
    // the outcome if it were taken for an accepted answer.
    expect(books()).toBe(before)
  },
)

test('an order that is placed offline isn’t held back until the connection returns', async () => {
  // TanStack Query by default pauses mutations while offline, which would send the order later,
  // unasked. The manager is global, so it goes back online even if the run fails.
  onlineManager.setOnline(false)
  await run(usePlaceOrder, BUY).finally(() => onlineManager.setOnline(true))
  expect(mockSend).toHaveBeenCalledTimes(1)
})

test.each([
  ['practice portfolio', 'FREE', 'FOR_MONEY'],
  ['real-money portfolio', 'FOR_MONEY', 'FREE'],
] as const)(
  'an outcome whose last order is cancelled in the %s is only removed there',
  async (_what, unit, other) => {
    mockSend.mockResolvedValue({ order_context_hash: 'a', portfolio_entry: null })
    // Kept by reference, so the later toBe shows that the other book wasn't even copied.
    const kept = books()?.[other]
    await run(useCancelOrder, { order_id: 1, market_type: unit })
    // The market type only chooses the book to change; it isn't part of the request.
    expect(mockSend).toHaveBeenCalledWith('cancel', { order_id: 1 })
    expect(books()?.[unit]).toEqual({})
    expect(books()?.[other]).toBe(kept)
    expect(toast.success).toHaveBeenCalledWith('Order cancelled.')
  },
)

test('while an order is being cancelled, toasts about its end are suppressed, but not those about a fill', async () => {
  const working = {
    ...entry('FREE'),
    resting_buy_orders: [{ order_id: 1, price: 0.4, open_amt: 5 }],
  }
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: { a: working } })
  const suppressedDuring: boolean[][] = []
  const suppressedNow = () => (['gone', 'filled'] as const).map(change => isNarrated('a', change))
  // Looks at the suppression while the request is under way. The answer names outcome b, yet a is
  // the one checked, so the outcome must be known from the books before the answer arrives.
  mockSend.mockImplementation(async () => {
    suppressedDuring.push(suppressedNow())
    return { order_context_hash: 'b' }
  })
  await run(useCancelOrder, { order_id: '1' })
  await run(useBulkCancelOrders, { order_ids: [1] })
  // The last pair is read after both requests have ended, when nothing may stay suppressed.
  expect([...suppressedDuring, suppressedNow()]).toEqual([
    [true, false],
    [true, false],
    [false, false],
  ])
})

test.each([
  [{ cancelled: [1], skipped: [] }, 'success', '1 order cancelled'],
  [{ cancelled: [1, 2], skipped: [3] }, 'success', '2 orders cancelled · 1 could not be'],
  [{ skipped: [1, 2] }, 'warning', '0 orders cancelled · 2 could not be'],
] as const)(
  'cancelling several orders with the result %j shows a toast of the type "%s": %s',
  async (answer, tone, expected) => {
    const toastSpy = jest.spyOn(toast, tone).mockImplementation(() => undefined)
    mockSend.mockResolvedValue({ ...answer, portfolio_entries: { a: entry('FREE', 9), b: null } })
    // Three ids are sent in each row, but the first row's toast counts one: the numbers come from
    // the answer, and a missing cancelled list counts as zero.
    await run(useBulkCancelOrders, { order_ids: [1, 2, 3], market_type: 'FREE' })
    expect(toastSpy).toHaveBeenCalledWith(expected)
    // The entry for a is replaced, from position 5 to 9, and the null for b adds nothing.
    expect(books()?.FREE).toEqual({ a: entry('FREE', 9) })
  },
)
