/*
 * Runs the contest hooks against a mocked API and checks the request that each one sends, the
 * cached balance and contest around it, and the location check that comes before real money is
 * spent. The tests share one module-level query client, which is replaced before each test
 * together with a starting balance and a fresh, allowed location. Joining goes through a mock that
 * each test can leave pending, reject or resolve; the other listed writes are recorded under their
 * names and succeed with an empty object. The setup doesn't clear recorded calls, so tests that
 * count them do that first.
 */
import { type PlayerBalance, RefusedError, UnansweredError } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useLocationStore } from '@quorvex/exchange/location'
import { walletKeys } from '@quorvex/frame/player'
import { UnknownResultError } from '@quorvex/frame/writes'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useJoinEngagement, useRespondToInvite } from './joining'
import { useEnterBracket, useSaveBracketPicks } from './playing/bracket'
import { usePlaceCalcuttaBid } from './playing/calcutta'
import {
  useAcceptSquaresOffer,
  useBuySquares,
  usePlaceSquaresBids,
  usePostSquaresOffer,
  useWithdrawSquaresBid,
} from './playing/squares'
import { engagementKeys } from './queries'

/**
 * Fills in only the source and the amount. The cast hides that the other fields of an approval are
 * absent at run time.
 */
const paymentFrom = (paidFrom: PaymentApproval['paidFrom'], amount: number) => ({
  ...({ paidFrom } as PaymentApproval),
  amount,
})

/**
 * Jest moves the mock factories above the imports and lets them refer to outer variables only if
 * their names start with "mock". The counter gives each call a new id: "id 1", then "id 2".
 */
let mockIds = 0
jest.mock('@quorvex/platform/randomId', () => ({ randomId: () => `id ${++mockIds}` }))
const mockJoin = jest.fn()
const mockSent = jest.fn()
// The real module is spread in first, so the error classes that the tests construct are the ones
// that an `instanceof` elsewhere compares with.
jest.mock('@quorvex/api', () => {
  // Returns a name and function pair, the form that `Object.fromEntries` turns into an export.
  const recorded = (name: string) => [
    name,
    async (...args: unknown[]) => {
      // The name is recorded as the first argument, so an expected call reads like
      // `['withdrawSquaresBid', KEY, '12']`.
      mockSent(name, ...args)
      return {}
    },
  ]
  // A write that isn't listed here, apart from joining, keeps its real implementation and would
  // try to reach the service.
  const writes = [
    'acceptSquaresOffer',
    'buySquares',
    'enterBracketCompetition',
    'placeCalcuttaBidV2',
    'placeSquaresBids',
    'postSquaresOffer',
    'respondToEngagementInvite',
    'saveBracketPicks',
    'withdrawSquaresBid',
  ]
  return {
    ...jest.requireActual('@quorvex/api'),
    ...Object.fromEntries(writes.map(recorded)),
    // The arrow function delays reading `mockJoin` until a call. The factory runs during the
    // imports, when that constant isn't initialised yet.
    joinEngagement: (...args: unknown[]) => mockJoin(...args),
    // A new location check is refused, so real money gets through only while the stored check
    // still counts.
    resolveGeoLocation: async () => ({ allowed: false, reason: 'Not here.' }),
  }
})

// The device grants permission and returns a position, so a refusal can only carry the reason
// given by `resolveGeoLocation` above.
jest.mock('@quorvex/platform/location', () => ({
  location: { askPermission: async () => 'granted', position: async () => ({}) },
}))

/** Turns off the cache's garbage collection, whose timers would keep running after the tests. */
const NEVER = Number.POSITIVE_INFINITY

const KEY = 'competition:7'
const HERE = { latitude: 39.74, longitude: -104.99 }

/**
 * Assigned anew before each test. The wrapper reads it on rendering, so hooks get the client of
 * their own test.
 */
let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

const balanceOf = (field: keyof PlayerBalance) =>
  queryClient.getQueryData<{ player_balance: PlayerBalance }>(walletKeys.balance)?.player_balance[
    field
  ]
/**
 * Replaces the whole balance object: fields that aren't passed are gone afterwards, not kept.
 */
const setBalance = (player_balance: PlayerBalance) =>
  queryClient.setQueryData(walletKeys.balance, { player_balance })

beforeEach(() => {
  queryClient = new QueryClient({
    defaultOptions: { queries: { retry: false, gcTime: NEVER }, mutations: { gcTime: NEVER } },
  })
  // The three amounts differ, so a payment taken from the wrong balance shows up.
  setBalance({ balance: 3, promo_balance: 20, free_market_balance: 100.1 })
  // With a check made just now, tests about other things aren't stopped by the location.
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})

/**
 * An explicit no from the service: the payment certainly didn't happen, so its amount can be given
 * back. Compare the error without a response further down.
 */
const refused = new RefusedError('The contest is full.', {
  status: 409,
  response: { status: 409, data: { message: 'The contest is full.' } },
})

// The columns are the source, the promo flag in the request, the balance field, the cost, and the
// balance while pending and after the refusal. The cash row costs 5 with only 3 there: the balance
// stops at 0 instead of -2, and the refusal must restore 3, not 5.
test.each([
  ['cash', false, 'balance', 5, 0, 3],
  ['promo', true, 'promo_balance', 5, 15, 20],
  ['zelto', false, 'free_market_balance', 0.1, 100, 100.1],
] as const)(
  'a payment with %s is subtracted from that balance, and returned if joining is refused',
  async (...row) => {
    // `promo_balance` is the boolean sent with the request here, not the amount in the cached
    // balance.
    const [paidFrom, promo_balance, field, cost, whilePending, after] = row
    const options = { escrow_amount: 50 }
    const join = renderHook(() => useJoinEngagement(''), { wrapper })
    // The promise below runs its executor at once, so this placeholder is replaced before the
    // mutation starts. Until it is called, joining stays pending and the reduced balance can be
    // observed.
    let rejectJoin = (_error: Error) => {}
    mockJoin.mockReturnValue(new Promise((_resolve, reject) => (rejectJoin = reject)))
    act(() =>
      join.result.current.mutate({
        engagement_key: KEY,
        options,
        payment: paymentFrom(paidFrom, cost),
      }),
    )
    await waitFor(() => expect(balanceOf(field)).toBe(whilePending))
    // The player's options are passed on with the promo flag added; the payment itself isn't part
    // of the request.
    expect(mockJoin).toHaveBeenLastCalledWith(KEY, { ...options, promo_balance })
    rejectJoin(refused)
    await waitFor(() => expect(balanceOf(field)).toBe(after))
  },
)

const SQUARES = [{ square_v2_id: '31', amount: 4 }]

/**
 * With `never` as the parameter, hooks that take different requests fit into one table. The price
 * is the cast to `never` wherever a request is passed.
 */
type Write = (key: string) => { mutate: (request: never) => void }

// Each row ends with the expected call: the name of the API function, then its exact arguments.
// For squares and sealed bids, the last one tells whether promo funds pay.
test.each<[string, Write, object, unknown[]]>([
  [
    'buying squares with promo funds',
    useBuySquares,
    { engagement_key: KEY, player_squares: SQUARES, payment: paymentFrom('promo', 4) },
    ['buySquares', KEY, SQUARES, true],
  ],
  [
    'placing sealed bids with cash',
    usePlaceSquaresBids,
    { engagement_key: KEY, bids: SQUARES, payment: paymentFrom('cash', 1) },
    ['placeSquaresBids', KEY, SQUARES, false],
  ],
  [
    'entering a bracket',
    useEnterBracket,
    { competition_id: '7', payment: paymentFrom('cash', 5) },
    ['enterBracketCompetition', '7'],
  ],
  [
    'accepting an offer on a board of squares',
    useAcceptSquaresOffer,
    { board_id: '7', offer_id: '21', payment: paymentFrom('cash', 2) },
    ['acceptSquaresOffer', '7', '21'],
  ],
  [
    'withdrawing a sealed bid',
    useWithdrawSquaresBid,
    { engagement_key: KEY, squares_bid_v2_id: '12', square_v2_id: '31' },
    ['withdrawSquaresBid', KEY, '12'],
  ],
  [
    'bidding on an item of an auction',
    key => usePlaceCalcuttaBid(key, '4'),
    { item_id: '4', amount: 9 },
    ['placeCalcuttaBidV2', '4', 9],
  ],
  [
    'declining an invitation',
    useRespondToInvite,
    { id: '5', action: 'decline' },
    ['respondToEngagementInvite', '5', 'decline'],
  ],
])('%s sends the right request', async (_what, useWrite, request, sent) => {
  // The hook gets an empty key, so a `KEY` in the expected call must have come from the request.
  const write = renderHook(() => useWrite(''), { wrapper })
  act(() => write.result.current.mutate(request as never))
  await waitFor(() => expect(mockSent).toHaveBeenLastCalledWith(...sent))
})

/**
 * Spread after the payment in the table below, so its amount of 4 replaces the payment's 2.
 */
const BID = { square_v2_id: '31', offer_type: 'bid', amount: 4 }

test.each<[string, Write, (payment: object) => object]>([
  ['joining a contest', useJoinEngagement, payment => ({ engagement_key: KEY, payment })],
  ['buying squares', useBuySquares, payment => ({ player_squares: SQUARES, payment })],
  ['placing sealed bids', usePlaceSquaresBids, payment => ({ bids: SQUARES, payment })],
  ['entering another bracket', useEnterBracket, payment => ({ competition_id: '7', payment })],
  ['accepting a square’s offer', useAcceptSquaresOffer, payment => ({ offer_id: '21', payment })],
  ['offering to buy a square', usePostSquaresOffer, payment => ({ ...payment, ...BID })],
])('%s needs an allowed location with real money, but not with practice coins', async (...row) => {
  const [, useWrite, request] = row
  // Joining has a mock of its own, so both are added up to count the requests of any row.
  const sent = () => mockSent.mock.calls.length + mockJoin.mock.calls.length
  mockSent.mockClear()
  // The reset also drops the pending or rejected promise that an earlier test left as the return
  // value.
  mockJoin.mockReset().mockResolvedValue({})
  // The last location check allowed trading, but it was yesterday. So the location is checked again.
  useLocationStore.setState({ checkedAt: Date.now() - 86_400_000 })
  const write = renderHook(() => useWrite(''), { wrapper })
  const before = balanceOf('balance')
  // The count is cumulative: the two refused payments must leave it at 0, and the practice coins
  // then raise it to 1.
  for (const [paidFrom, expectedError, count] of [
    ['cash', 'Not here.', 0],
    ['promo', 'Not here.', 0],
    ['zelto', undefined, 1],
  ] as const) {
    // `Write` declares only `mutate`, hence the cast to reach the promise version.
    const { mutateAsync } = write.result.current as unknown as {
      mutateAsync: (request: object) => Promise<unknown>
    }
    // Turns either result into a value, the error's message or undefined, so one comparison covers
    // refusal and success.
    const end = await act(() =>
      mutateAsync(request(paymentFrom(paidFrom, 2))).then(
        () => undefined,
        ({ message }: Error) => message,
      ),
    )
    // The cash balance must be unchanged in each round: a payment stopped by the location costs
    // nothing, and practice coins come from another balance.
    expect([end, sent(), balanceOf('balance')]).toEqual([expectedError, count, before])
  }
})

// This request carries no payment, so the kind of money is passed to the hook instead.
test('a bid in an auction for real money needs an allowed location', async () => {
  useLocationStore.setState({ checkedAt: 0 })
  const bid = renderHook(() => usePlaceCalcuttaBid(KEY, '4', 'FOR_MONEY'), { wrapper })
  const bidding = act(() => bid.result.current.mutateAsync({ item_id: '4', amount: 9 }))
  await expect(bidding).rejects.toThrow('Not here.')
})

test.each<[string, Write, object, object]>([
  ['bracket', useSaveBracketPicks, { entry_id: '5', picks: [] }, { entry_id: '6', picks: [] }],
  [
    'square',
    usePostSquaresOffer,
    { square_v2_id: '31', amount: 7 },
    { square_v2_id: '32', amount: 9 },
  ],
])(
  'while a request has no response, one for another %s is sent, but the same one isn’t repeated',
  async (...row) => {
    const [, useWrite, first, second] = row
    mockSent.mockClear()
    const write = renderHook(() => useWrite(''), { wrapper })
    // All three are sent before any response can arrive. The repeated first one is dropped, which
    // leaves two calls.
    act(() => {
      for (const request of [first, first, second]) write.result.current.mutate(request as never)
    })
    await waitFor(() => expect(mockSent).toHaveBeenCalledTimes(2))
  },
)

// Cash goes from 3 to 1 for the payment of 2, then the push sets 51. Restoring the old 3 would
// lose the push, and adding the 2 back would give 53.
test('a balance that is pushed while joining is pending stays after a refusal', async () => {
  const join = renderHook(() => useJoinEngagement(''), { wrapper })
  let answer = (_error: Error) => {}
  mockJoin.mockReturnValue(new Promise((_resolve, reject) => (answer = reject)))
  act(() => join.result.current.mutate({ engagement_key: KEY, payment: paymentFrom('cash', 2) }))
  await waitFor(() => expect(balanceOf('balance')).toBe(1))
  setBalance({ balance: 51 })
  answer(refused)
  await waitFor(() => expect(join.result.current.isError).toBe(true))
  expect(balanceOf('balance')).toBe(51)
})

// Without a response the payment may have gone through. So 3 - 2 = 1 stays, and the error says
// that the result is unknown.
test('a payment without a response stays subtracted from the balance', async () => {
  mockJoin.mockRejectedValue(new UnansweredError('Network Error'))
  const join = renderHook(() => useJoinEngagement(''), { wrapper })
  act(() => join.result.current.mutate({ engagement_key: KEY, payment: paymentFrom('cash', 2) }))
  await waitFor(() => expect(join.result.current.error).toBeInstanceOf(UnknownResultError))
  expect(balanceOf('balance')).toBe(1)
})

test('a player who has joined is shown as an entrant before the contest is refetched', async () => {
  const engagement = { engagement_key: KEY, title: 'Sunday', participant_count: 3 }
  queryClient.setQueryData(engagementKeys.detail(KEY), { engagement, detail: {} })
  queryClient.setQueryData(engagementKeys.me('active'), { engagements: [] })
  mockJoin.mockResolvedValue({ entry: { status: 'active' }, engagement: { participant_count: 4 } })
  const join = renderHook(() => useJoinEngagement(''), { wrapper })
  act(() => join.result.current.mutate({ engagement_key: KEY, payment: paymentFrom('cash', 0) }))
  await waitFor(() => expect(join.result.current.isSuccess).toBe(true))
  // The response holds only part of the contest, so it must be merged: the title survives, and the
  // count goes from 3 to 4.
  expect(queryClient.getQueryData(engagementKeys.detail(KEY))).toEqual({
    engagement: { ...engagement, participant_count: 4, my_entry: { status: 'active' } },
    detail: {},
  })
  // The player has a contest now, so the cached empty list was wrong. It stays removed until the refetch.
  expect(queryClient.getQueryData(engagementKeys.me('active'))).toBeUndefined()
})

test('bought squares belong to the player at once, unless somebody has outbid them since', async () => {
  const square = (square_v2_id: string, owner_player_id?: string, purchase_price?: number) => ({
    square_v2_id,
    owner_player_id,
    purchase_price,
  })
  // Square 31 is free, 32 already belongs to somebody at 4.5, and 33 isn't part of the purchase.
  const detail = { squares: [square('31'), square('32', '9', 4.5), square('33', '9', 2)] }
  queryClient.setQueryData(engagementKeys.detail(KEY), { engagement: {}, detail })
  const buy = renderHook(() => useBuySquares(KEY), { wrapper })
  const player_squares = ['31', '32'].map(square_v2_id => ({ square_v2_id, amount: 4 }))
  act(() =>
    buy.result.current.mutate({
      engagement_key: KEY,
      player_squares,
      payment: paymentFrom('cash', 8),
    }),
  )
  await waitFor(() => expect(buy.result.current.isSuccess).toBe(true))
  // Only square 31 takes the price of 4. The 4.5 on square 32 is higher than the 4 paid here, so
  // that one must stay as it is.
  const [bought, ...others] = detail.squares
  expect(queryClient.getQueryData(engagementKeys.detail(KEY))).toMatchObject({
    detail: { squares: [{ ...bought, purchase_price: 4 }, ...others] },
  })
})

test('accepting an invitation removes the cached contest, which would still ask the player to join', async () => {
  queryClient.setQueryData(engagementKeys.detail(KEY), { engagement: { engagement_key: KEY } })
  // The hook gets no key here; the one in the request tells which contest to remove.
  const answer = renderHook(() => useRespondToInvite(), { wrapper })
  act(() => answer.result.current.mutate({ id: '5', action: 'accept', engagement_key: KEY }))
  await waitFor(() => expect(answer.result.current.isSuccess).toBe(true))
  expect(queryClient.getQueryData(engagementKeys.detail(KEY))).toBeUndefined()
})
