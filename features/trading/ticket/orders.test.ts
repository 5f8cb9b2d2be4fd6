/*
 * Tests the orders that `useBuy` and `useSale` produce from a selection, the player's edits and
 * the state around them. The slip store, the tickets and the clock logic are real, while the
 * player, prices, portfolio, money gate and order book are mocked through `mock…` variables. A
 * test sets those variables, renders the hook, calls `edit` inside `act` and then reads `order()`.
 * After changing a variable it has to call `rerender`, because the mocks are plain functions that
 * don't notify React. `beforeEach` restores the shared state, as the store and the variables
 * outlive each test.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { DEFAULT_EXPIRY_CONFIG } from '@quorvex/exchange/orders'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { act, renderHook } from '@testing-library/react-native'
import { useBuy } from './buy/useBuy'
import { useSale } from './sell/useSale'
import { changeTicket } from './tickets'

/**
 * Jest moves the `jest.mock` calls above the imports and lets their factories refer to outside
 * variables only if the names start with `mock`. The mocked hooks read these variables when they
 * are called, so later assignments take effect.
 */
const mockSettings = { collarPct: 0.02, pricePreference: 'cents' }
let mockBalance = 'cash'
let mockPosition: PortfolioEntry | undefined
let mockBook: object | undefined
jest.mock('@quorvex/frame/player', () => {
  const { BALANCES } = jest.requireActual('@quorvex/frame/player/balances')
  return {
    BALANCES,
    // Returns the same object every time, so a test changes the odds format by assigning to its
    // property.
    usePlayerSettings: () => mockSettings,
    // The real `BALANCES` entry is spread in, so the hooks see the actual properties of the
    // selected kind of balance.
    useActiveBalance: () => ({ kind: mockBalance, amount: 100, ...BALANCES[mockBalance] }),
  }
})
jest.mock('@quorvex/frame/realtime', () => ({
  useWatchPrices: () => undefined,
  // The live price, here set by the player's own bid.
  usePrice: () => ({ best_bid: 0.6 }),
}))
jest.mock('@quorvex/exchange/books', () => ({
  usePortfolioV2: () => ({
    data: mockPosition && { [mockPosition.order_context_hash]: mockPosition },
  }),
}))
jest.mock('@quorvex/exchange/gate/useMoneyGate', () => ({
  // The approval names the balance that is active at the time of the render. Tests read `paidFrom`
  // to see which balance an order would use.
  useMoneyGate: () => ({ kind: 'ok', canSpend: true, approval: { paidFrom: mockBalance } }),
}))
jest.mock('@quorvex/exchange/board', () => ({ useIsClosed: () => false }))
jest.mock('./useLiveOrderBook', () => ({ useLiveOrderBook: () => mockBook }))

/**
 * The last part of the hash is the line, and it agrees with `line` below. An order at another line
 * has the same hash except for that part. The start in 2099 keeps the contest in the future unless
 * a test moves the clock.
 */
const SPREAD: SlipSelection = {
  order_context_hash: 'team:9:102:away:team:4:-3.5',
  price: 0.53,
  title: 'Comets -3.5',
  marketDescription: 'Spread',
  contestTitle: 'Comets @ Lanterns',
  scheduledAt: '2099-01-05T19:30:00.000Z',
  side: 'away',
  available: 20,
  liquid: true,
  requiresLine: true,
  line: -3.5,
}

beforeEach(() => {
  const { toggle, presentSell, clear } = useSlip.getState()
  // Selecting the outcome again resets the tickets that the previous test left.
  for (const pick of [toggle, presentSell]) {
    pick(SPREAD)
    clear()
  }
  mockSettings.pricePreference = 'cents'
  mockBalance = 'cash'
  mockPosition = undefined
  mockBook = undefined
})

type Edits = Parameters<ReturnType<typeof useBuy>['edit']>[0]

const ANN = { player_id: '31', name: 'Ann' }
const FOR_A_YEAR = { ...DEFAULT_EXPIRY_CONFIG, preset: 'gtc' as const }
/**
 * Matches any text that contains the year 365 days from now, so it checks the year of the expiry
 * and not the exact moment.
 */
const IN_A_YEAR = expect.stringContaining(
  String(new Date(Date.now() + 365 * 24 * 3_600_000).getUTCFullYear()),
)

test.each<[string, string, Partial<SlipSelection>, Edits, object]>([
  [
    'on the market is sent at the tapped price with the collar',
    'cash',
    {},
    {},
    { price: 0.53, collar_pct: 0.02, approval: { paidFrom: 'cash' } },
  ],
  [
    'with the promotional balance selected is paid from it',
    'promo',
    {},
    {},
    { approval: { paidFrom: 'promo' } },
  ],
  [
    'with practice coins is a market order, even if a limit was chosen before',
    'zelto',
    {},
    { type: 'limit', price: '40' },
    { price: 0.53, collar_pct: 0.02, approval: { paidFrom: 'zelto' } },
  ],
  [
    'at a limit never pays more than the limit',
    'cash',
    {},
    { type: 'limit', price: '47' },
    { price: 0.47, collar_pct: 0, order_context_hash: SPREAD.order_context_hash },
  ],
  [
    'at another line is for the outcome at that line',
    'cash',
    {},
    { type: 'limit', line: '-5.5' },
    { order_context_hash: 'team:9:102:away:team:4:-5.5' },
  ],
  [
    'without an offer starts as a limit order at 50¢',
    'cash',
    { liquid: false, price: 0 },
    {},
    { price: 0.5 },
  ],
  [
    'with a chosen expiry stays on the book that long',
    'cash',
    {},
    { expiry: FOR_A_YEAR },
    { expire_time: IN_A_YEAR },
  ],
])('a buy %s', (_what, balance, selection, edits, expected) => {
  // Set before rendering, because the first render already reads the balance.
  mockBalance = balance
  const selected = { ...SPREAD, ...selection }
  const { result } = renderHook(() => useBuy(selected))
  act(() => result.current.edit({ amount: '25', ...edits }))
  expect(result.current.isReady).toBe(true)
  // The amount and the expiry at the contest's start are expected of each case unless its own
  // `expected` overrides them, as the case with a chosen expiry does.
  expect(result.current.order()).toMatchObject({
    amount: 25,
    expire_time: SPREAD.scheduledAt,
    ...expected,
  })
})

test('a challenge is sent to the chosen opponent at the entered price', () => {
  const { result } = renderHook(() => useBuy(SPREAD))
  // No order type is set here. Choosing an opponent is enough for the typed 47 to be sent as 0.47
  // with a collar of 0.
  act(() => result.current.edit({ amount: '25', price: '47', opponent: ANN }))
  expect(result.current.order()).toMatchObject({ price: 0.47, collar_pct: 0, h2h_id: '31' })
})

test('a challenge on a total without offers requires a line, whichever balance pays', () => {
  mockBalance = 'zelto'
  // The selection has no line and its hash ends in 0. Once the player types 44.5, that takes the
  // place of the 0 in the order's hash.
  const total = { side: 'over', order_context_hash: 'team:9:103:over:side:over:0', line: undefined }
  const selection = { ...SPREAD, ...total, liquid: false, price: 0 }
  const { result, rerender } = renderHook(() => useBuy(selection))
  act(() => result.current.edit({ amount: '25', opponent: ANN }))
  expect(result.current).toMatchObject({ namesLine: true, isReady: false })
  act(() => result.current.edit({ line: '44.5' }))
  // The ticket isn't edited again between the two balances, so the typed line has to survive the
  // switch.
  for (const balance of ['zelto', 'cash']) {
    mockBalance = balance
    rerender({})
    expect(result.current.isReady).toBe(true)
    expect(result.current.order()?.order_context_hash).toBe('team:9:103:over:side:over:44.5')
  }
})

test.each<[string, Edits]>([
  ['no amount', { amount: '' }],
  ['no price', { type: 'limit', price: '' }],
  ['a price of a dollar', { type: 'limit', price: '100' }],
  ['a line that isn’t a multiple of 0.5', { type: 'limit', line: '-5.3' }],
])('a buy with %s can’t be sent', (_what, edits) => {
  const { result } = renderHook(() => useBuy(SPREAD))
  // The valid amount comes first, so that each case fails because of its own edit. The case
  // without an amount overrides it.
  act(() => result.current.edit({ amount: '25', ...edits }))
  expect(result.current.isReady).toBe(false)
})

test('an order that should last until the contest starts lasts five minutes if the contest has started', () => {
  const start = Date.parse(SPREAD.scheduledAt ?? '')
  jest.useFakeTimers({ now: start - 1_000 })
  const { result } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ amount: '25' }))
  // The clock moves on without a new render, so `order()` has to read the time when it is called.
  // A contest that starts at exactly this moment counts as started, and the expiry becomes the
  // start plus 300,000 ms.
  jest.setSystemTime(start)
  expect(result.current.isReady).toBe(true)
  expect(result.current.order()?.expire_time).toBe(new Date(start + 300_000).toISOString())
  jest.useRealTimers()
})

test('the service’s clock decides whether a contest has started, not a slow device clock', () => {
  const start = Date.parse(SPREAD.scheduledAt ?? '')
  jest.useFakeTimers({ now: start - 600_000 })
  // The device is ten minutes before the start, while the service is one second past it. The
  // expiry is therefore five minutes after the service's time: 1,000 + 300,000 = 301,000 ms after
  // the start.
  learnServiceTime(new Date(start + 1_000).toUTCString())
  const { result } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ amount: '25' }))
  expect(result.current.entries.expiry.preset).toBe('5m')
  expect(result.current.order()?.expire_time).toBe(new Date(start + 301_000).toISOString())
  // Sets the learned time back to the device's own, so that the difference doesn't carry over into
  // later tests.
  learnServiceTime(new Date().toUTCString())
  jest.useRealTimers()
})

test('the part of a practice buy that finds no offer rests on the book, as with real money', () => {
  mockBalance = 'zelto'
  mockBook = { levels: [{ price: 0.55, size: 20 }], bids: [] }
  const { result } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ amount: '50', expiry: FOR_A_YEAR }))
  // The book offers 20 at 0.55, so 20 of the 50 fill and the other 30 rest. The chosen expiry
  // matters because of that resting part.
  expect(result.current).toMatchObject({ isReady: true, split: { fills: 20, rests: 30 } })
  expect(result.current.order()?.expire_time).toEqual(IN_A_YEAR)
})

test('a price picked on the ladder restores the outcome’s own line and keeps the typed amount', () => {
  act(() => useSlip.getState().select(SPREAD))
  const { result } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ type: 'limit', price: '55', amount: '25', line: '-5.5' }))
  expect(result.current.order()?.order_context_hash).not.toBe(SPREAD.order_context_hash)
  // The picked price equals the typed one, so only the line should change: the hash is the
  // original again and the amount is still 25.
  act(() => useSlip.getState().select({ ...SPREAD, price: 0.55 }))
  expect(result.current.order()).toMatchObject({
    order_context_hash: SPREAD.order_context_hash,
    price: 0.55,
    amount: 25,
  })
})

test('a price picked on the ladder doesn’t change an order that was already sent', () => {
  act(() => useSlip.getState().select(SPREAD))
  const { result } = renderHook(() => useBuy(SPREAD))
  // `hash` is declared on the next line. This works because `pick` reads it only when it is
  // called.
  const pick = (price: number) => act(() => useSlip.getState().setDraftPrice(hash, price))
  const { order_context_hash: hash } = SPREAD
  pick(0.55)
  expect(result.current.order()).toMatchObject({ price: 0.55 })
  const sent = { at: 0, hash, mode: 'buy', amount: 25, priceCents: 55, averagePrice: 0.55 } as const
  // Marks the ticket as sent and answered. From here on, a pick must not alter the order it shows.
  act(() => changeTicket(SPREAD, ticket => ({ ...ticket, sent, answer: { at: 0 } })))
  pick(0.6)
  expect(result.current.order()).toMatchObject({ price: 0.55 })
  // The pick of 0.6 is also undone in the store, so that the ladder and the sent order agree on
  // 0.55.
  expect(useSlip.getState().draftPrices).toEqual({ [hash]: 0.55 })
})

test('a typed price keeps its value when the player switches to another odds format', () => {
  const { result, rerender } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ type: 'limit', price: '30' }))
  mockSettings.pricePreference = 'american'
  rerender({})
  expect(result.current.entries.price).toBe('+233')
  // Thirty cents is +233 after rounding (70 / 30 × 100 = 233.3). Converted back without rounding,
  // +233 would be about 30.03 cents, so the exact comparison shows that switching formats doesn't
  // shift the price.
  expect(result.current.order()?.price).toBe(0.3)
})

test('a swipe pays from the balance that was selected when the swipe began', () => {
  const { result, rerender } = renderHook(() => useBuy(SPREAD))
  act(() => result.current.edit({ amount: '25' }))
  // While the lock is on, a change of the active balance has no effect on the order. Releasing it
  // makes the order follow the current balance again.
  act(() => result.current.lockBalance(true))
  mockBalance = 'promo'
  rerender({})
  expect(result.current.order()).toMatchObject({ approval: { paidFrom: 'cash' } })
  act(() => result.current.lockBalance(false))
  expect(result.current.order()).toMatchObject({ approval: { paidFrom: 'promo' } })
})

test('a price picked on the ladder becomes the limit price, and a typed limit price is marked on the ladder', () => {
  const { result, unmount } = renderHook(() => useBuy(SPREAD))
  const draft = () => useSlip.getState().draftPrices[SPREAD.order_context_hash]
  act(() => useSlip.getState().setDraftPrice(SPREAD.order_context_hash, 0.29))
  // The pick alone turns the market order into a limit order. In floating point, 0.29 × 100 is
  // slightly below 29, so the text has to be rounded to whole cents.
  expect(result.current.entries).toMatchObject({ type: 'limit', price: '29' })
  act(() => result.current.edit({ price: '31' }))
  expect(draft()).toBe(0.31)
  act(() => result.current.edit({ type: 'market' }))
  // A market order has no price of its own, so the mark on the ladder goes away.
  expect(draft()).toBeUndefined()
  unmount()
})

test('a market sale uses the best bid of other players, and "Max" sells the whole position', () => {
  mockPosition = {
    order_context_hash: SPREAD.order_context_hash,
    market_type: 'FOR_MONEY',
    positions: [{ position_id: 1, position: 10, price: 0.41 }],
  }
  const { result, rerender } = renderHook(() => useSale({ ...SPREAD, action: 'sell' }))
  // Without a book, the price falls back to the live best bid of 0.6. Once the book has loaded,
  // its bid of 0.57 is used instead.
  expect(result.current.price).toBe(0.6)

  mockBook = { levels: [], bids: [{ price: 0.57, size: 50 }] }
  rerender({})
  expect(result.current.isReady).toBe(false)
  // `position` is the stake, while the ticket counts contracts: 10 / 0.41 is about 24.39. Text
  // equal to `maxText` means "Max" and sends the full stake of 10, where 24.39 × 0.41 would leave
  // a remainder at 9.9999.
  act(() => result.current.edit({ amount: '24.39', maxText: '24.39' }))
  expect(result.current.isReady).toBe(true)
  expect(result.current.order()).toMatchObject({
    price: 0.57,
    amount: 10,
    market_type: 'FOR_MONEY',
    expire_time: SPREAD.scheduledAt,
  })

  act(() => result.current.edit({ amount: '10' }))
  // Ten contracts bought at 0.41 are a stake of 4.1, which is the amount that the order carries.
  expect(result.current.order()?.amount).toBe(4.1)
  act(() => result.current.edit({ type: 'limit', price: '70', expiry: FOR_A_YEAR }))
  expect(result.current.order()).toMatchObject({ price: 0.7, expire_time: IN_A_YEAR })
})

test('the price of a market sale stays the same during the swipe, even if the bids fall', () => {
  mockPosition = {
    order_context_hash: SPREAD.order_context_hash,
    market_type: 'FOR_MONEY',
    positions: [{ position_id: 1, position: 40, price: 0.4 }],
  }
  const bidding = (price: number) => {
    mockBook = { levels: [], bids: [{ price, size: 99 }] }
  }
  bidding(0.55)
  const { result, rerender } = renderHook(() => useSale({ ...SPREAD, action: 'sell' }))
  act(() => result.current.edit({ amount: '100', maxText: '100' }))
  // A stake of 40 at 0.4 is 100 contracts, so the ticket sells everything. The lock holds the
  // price at 0.55 from here.
  act(() => result.current.lockPrice(true))
  bidding(0.05)
  rerender({})
  expect(result.current.order()).toMatchObject({ price: 0.55, amount: 40 })
  // The preview compares the held price with the current bids. The only bid is now 0.05, below
  // 0.55, so none of the 100 contracts fill.
  expect(result.current.preview).toMatchObject({ filledContracts: 0, restingContracts: 100 })

  act(() => result.current.lockPrice(false))
  expect(result.current.price).toBe(0.05)
})

test('"Max" sells the number of contracts on the ticket, even if the position has grown since', () => {
  const holding = (position: number): PortfolioEntry => ({
    order_context_hash: SPREAD.order_context_hash,
    market_type: 'FOR_MONEY',
    positions: [{ position_id: 1, position, price: 0.4 }],
  })
  mockPosition = holding(4)
  const { result, rerender } = renderHook(() => useSale({ ...SPREAD, action: 'sell' }))
  act(() => result.current.edit({ amount: '10', maxText: '10' }))
  // The position grows from 4 / 0.4 = 10 contracts to 20. The ticket's 10 is no longer the
  // maximum, so it sells 10 contracts with a stake of 4, not the whole 8.
  mockPosition = holding(8)
  rerender({})
  expect(result.current).toMatchObject({ isMax: false, sale: { contracts: 10, stake: 4 } })
})
