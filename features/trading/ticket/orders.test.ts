import type { PortfolioEntry } from '@quorvex/api'
import { DEFAULT_EXPIRY_CONFIG } from '@quorvex/exchange/orders'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { act, renderHook } from '@testing-library/react-native'
import { useBuy } from './buy/useBuy'
import { useSale } from './sell/useSale'

const mockSettings = { collarPct: 0.02, pricePreference: 'cents' }
let mockBalance = 'cash'
let mockPosition: PortfolioEntry | undefined
let mockBook: object | undefined
jest.mock('@quorvex/frame/player', () => {
  const { BALANCES } = jest.requireActual('@quorvex/frame/player/whatPays')
  return {
    BALANCES,
    usePlayerSettings: () => mockSettings,
    useActiveBalance: () => ({ kind: mockBalance, amount: 100, ...BALANCES[mockBalance] }),
  }
})
jest.mock('@quorvex/frame/realtime', () => ({
  useWatchPrices: () => undefined,
  // The player's own bid, as the live prices tell it.
  usePrice: () => ({ best_bid: 0.6 }),
}))
jest.mock('@quorvex/exchange/books', () => ({
  ...jest.requireActual('@quorvex/exchange/books/parts'),
  usePortfolioV2: () => ({
    data: mockPosition && { [mockPosition.order_context_hash]: mockPosition },
  }),
}))
jest.mock('@quorvex/exchange/gate/useMoneyGate', () => ({
  useMoneyGate: () => ({ kind: 'ok', canSpend: true }),
}))
jest.mock('./useLiveBook', () => ({ useLiveBook: () => mockBook }))
let mockIsClosed = false
jest.mock('./useTradedContest', () => ({
  useTradedContest: ({ scheduledAt }: SlipSelection) => ({ isClosed: mockIsClosed, scheduledAt }),
}))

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
  useSlip.getState().clear()
  mockSettings.pricePreference = 'cents'
  mockBalance = 'cash'
  mockPosition = undefined
  mockBook = undefined
  mockIsClosed = false
})

type Edits = Parameters<ReturnType<typeof useBuy>['edit']>[0]

const FOR_A_YEAR = { ...DEFAULT_EXPIRY_CONFIG, preset: 'gtc' as const }
const IN_A_YEAR = expect.stringContaining(String(new Date().getFullYear() + 1))

test.each<[string, string, Partial<SlipSelection>, Edits, object]>([
  [
    'on the market, at the tapped price and a little more',
    'cash',
    {},
    {},
    { price: 0.53, collar_pct: 0.02, market_type: 'FOR_MONEY', promo: false },
  ],
  ['from promotional funds', 'promo', {}, {}, { market_type: 'FOR_MONEY', promo: true }],
  [
    'for practice, on the market whatever was chosen before',
    'zelto',
    {},
    { type: 'limit', price: '40' },
    { price: 0.53, collar_pct: 0.02, market_type: 'FREE', promo: false },
  ],
  [
    'at a limit, which is never exceeded',
    'cash',
    {},
    { type: 'limit', price: '47' },
    { price: 0.47, collar_pct: 0, order_context_hash: SPREAD.order_context_hash },
  ],
  [
    'at another line',
    'cash',
    {},
    { type: 'limit', line: '-5.5' },
    { order_context_hash: 'team:9:102:away:team:4:-5.5' },
  ],
  ['where nobody offers, at a limit', 'cash', { liquid: false, price: 0 }, {}, { price: 0.5 }],
  [
    'for as long as the player says',
    'cash',
    {},
    { expiry: FOR_A_YEAR },
    { expire_time: IN_A_YEAR },
  ],
])('a buy %s', (_what, balance, selection, edits, expected) => {
  mockBalance = balance
  const selected = { ...SPREAD, ...selection }
  const { result } = renderHook(() => useBuy(selected, undefined))
  act(() => result.current.edit({ amount: '25', ...edits }))
  expect(result.current.isReady).toBe(true)
  expect(result.current.order()).toMatchObject({
    amount: 25,
    expire_time: SPREAD.scheduledAt,
    ...expected,
  })
})

test('a challenge goes to the one player who may take it, at the price named', () => {
  const { result } = renderHook(() => useBuy(SPREAD, { player_id: '31', name: 'Ann' }))
  act(() => result.current.edit({ amount: '25', price: '47' }))
  expect(result.current.order()).toMatchObject({ price: 0.47, collar_pct: 0, h2h_id: '31' })
})

test('a challenge for practice names its line, too, where nobody has priced one', () => {
  mockBalance = 'zelto'
  const unpriced = { ...SPREAD, liquid: false, line: undefined }
  const { result } = renderHook(() => useBuy(unpriced, { player_id: '31', name: 'Ann' }))
  act(() => result.current.edit({ amount: '25', price: '47' }))
  expect(result.current).toMatchObject({ namesLine: true, isReady: false })
  act(() => result.current.edit({ line: '-5.5' }))
  expect(result.current.isReady).toBe(true)
  expect(result.current.order().order_context_hash).toBe('team:9:102:away:team:4:-5.5')
})

test.each<[string, Edits]>([
  ['no amount', { amount: '' }],
  ['no price', { type: 'limit', price: '' }],
  ['a price of a dollar', { type: 'limit', price: '100' }],
  ['a line between two', { type: 'limit', line: '-5.3' }],
])('a buy with %s can’t be sent', (_what, edits) => {
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  act(() => result.current.edit({ amount: '25', ...edits }))
  expect(result.current.isReady).toBe(false)
})

test('a ticket that was to wait for the start can’t be sent after it, until another time is chosen', () => {
  jest.useFakeTimers({ now: Date.parse(SPREAD.scheduledAt ?? '') - 1_000 })
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  act(() => result.current.edit({ amount: '25' }))
  expect(result.current.isReady).toBe(true)
  act(() => jest.advanceTimersByTime(1_000))
  expect(result.current.isReady).toBe(false)
  act(() => result.current.edit({ expiry: FOR_A_YEAR }))
  expect(result.current.isReady).toBe(true)
  jest.useRealTimers()
})

test('a device whose clock is slow tells the start of the contest by the service’s', () => {
  const start = Date.parse(SPREAD.scheduledAt ?? '')
  jest.useFakeTimers({ now: start - 600_000 })
  learnServiceTime(new Date(start + 1_000).toUTCString())
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  act(() => result.current.edit({ amount: '25' }))
  expect(result.current.entries.expiry.preset).toBe('5m')
  expect(result.current.order().expire_time).toBe(new Date(start + 301_000).toISOString())
  learnServiceTime(new Date().toUTCString())
  jest.useRealTimers()
})

test('once the contest is closed nothing can be sent', () => {
  mockIsClosed = true
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  act(() => result.current.edit({ amount: '25' }))
  expect(result.current.isReady).toBe(false)
})

test('a practice buy takes what is offered up to its ceiling, and promises nothing beyond', () => {
  mockBalance = 'zelto'
  const levels = [
    { price: 0.53, size: 20 },
    { price: 0.55, size: 10 },
    { price: 0.56, size: 99 },
  ]
  mockBook = { levels, bids: [] }
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  const asked = (amount: string) => {
    act(() => result.current.edit({ amount }))
    const { isReady, isTooMuch, split, available } = result.current
    return { isReady, isTooMuch, split, available }
  }
  expect(asked('30')).toEqual({ isReady: true, isTooMuch: false, available: 30 })
  expect(asked('31')).toEqual({ isReady: false, isTooMuch: true, available: 30 })
})

test('where nobody offers, practice has no price: the other side’s only implies one', () => {
  mockBalance = 'zelto'
  const selected = { ...SPREAD, liquid: false }
  const { result } = renderHook(() => useBuy(selected, undefined))
  act(() => result.current.edit({ amount: '25' }))
  expect(result.current).toMatchObject({ isReady: false, terms: { price: 0 } })
})

test('the ticket is about the price that was tapped last, with its line, and typed dollars stay', () => {
  const row = (price: number, takeAmount: number) =>
    ({ ...SPREAD, price, takeAmount, intent: 'limit' }) as const
  const pick = (selection: SlipSelection) => act(() => useSlip.getState().select(selection))
  pick(SPREAD)
  const { result } = renderHook(() =>
    useBuy(
      useSlip(({ selections: [selection = SPREAD] }) => selection),
      undefined,
    ),
  )
  pick(row(0.55, 42))
  expect(result.current.entries).toMatchObject({ price: '55', amount: '42' })
  pick(row(0.57, 63))
  expect(result.current.entries).toMatchObject({ price: '57', amount: '63' })
  act(() => result.current.edit({ amount: '25', line: '-5.5' }))
  pick(row(0.55, 42))
  expect(result.current.order()).toMatchObject({
    order_context_hash: SPREAD.order_context_hash,
    price: 0.55,
    amount: 25,
  })
})

test('a ticket that returns is as it was, however its player reads prices by then', () => {
  const edits = { type: 'limit', price: '30', line: '-5.5', amount: '25' } as const
  const before = renderHook(() => useBuy(SPREAD, undefined))
  act(() => before.result.current.edit({ ...edits, expiry: FOR_A_YEAR }))
  before.unmount()
  mockSettings.pricePreference = 'american'
  const { result } = renderHook(() => useBuy(SPREAD, undefined))
  expect(result.current.entries).toMatchObject({ ...edits, price: '+233', expiry: FOR_A_YEAR })
  expect(result.current.order()).toMatchObject({ price: 0.3, amount: 25, expire_time: IN_A_YEAR })
})

test('a swipe pays from the balance that the ticket showed when it began', () => {
  const { result, rerender } = renderHook(() => useBuy(SPREAD, undefined))
  act(() => result.current.edit({ amount: '25' }))
  act(() => result.current.fixBalance(true))
  mockBalance = 'promo'
  rerender({})
  expect(result.current.order()).toMatchObject({ promo: false })
  act(() => result.current.fixBalance(false))
  expect(result.current.order()).toMatchObject({ promo: true })
})

test('a price picked on the ladder becomes the limit, and a typed one shows there', () => {
  const { result, unmount } = renderHook(() => useBuy(SPREAD, undefined))
  const draft = () => useSlip.getState().draftPrices[SPREAD.order_context_hash]
  act(() => useSlip.getState().setDraftPrice(SPREAD.order_context_hash, 0.29))
  expect(result.current.entries).toMatchObject({ type: 'limit', price: '29' })
  act(() => result.current.edit({ price: '31' }))
  expect(draft()).toBe(0.31)
  act(() => result.current.edit({ type: 'market' }))
  expect(draft()).toBeUndefined()
  unmount()
})

test('a market sale meets the bids of others, and "Max" sells all there is', () => {
  mockPosition = {
    order_context_hash: SPREAD.order_context_hash,
    market_type: 'FOR_MONEY',
    positions: [{ position_id: 1, position: 10, price: 0.41 }],
  }
  const { result, rerender } = renderHook(() => useSale({ ...SPREAD, action: 'sell' }))
  expect(result.current.price).toBe(0.6)

  mockBook = { levels: [], bids: [{ price: 0.57, size: 50 }] }
  rerender({})
  expect(result.current.isReady).toBe(false)
  act(() => result.current.edit({ amount: '24.39', maxText: '24.39' }))
  expect(result.current.isReady).toBe(true)
  expect(result.current.order()).toMatchObject({
    price: 0.57,
    amount: 10,
    market_type: 'FOR_MONEY',
    expire_time: SPREAD.scheduledAt,
  })

  act(() => result.current.edit({ amount: '10' }))
  expect(result.current.order().amount).toBe(4.1)
  act(() => result.current.edit({ type: 'limit', price: '70', expiry: FOR_A_YEAR }))
  expect(result.current.order()).toMatchObject({ price: 0.7, expire_time: IN_A_YEAR })
})

test('while the thumb moves, the price stays what it was: the rest of the sale then waits', () => {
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
  act(() => result.current.fixPrice(true))
  bidding(0.05)
  rerender({})
  expect(result.current.order()).toMatchObject({ price: 0.55, amount: 40 })
  expect(result.current.preview).toMatchObject({ filledContracts: 0, restingContracts: 100 })

  act(() => result.current.fixPrice(false))
  expect(result.current.price).toBe(0.05)
})

test('"Max" sells what the ticket shows, though the holding has grown since', () => {
  const holding = (position: number): PortfolioEntry => ({
    order_context_hash: SPREAD.order_context_hash,
    market_type: 'FOR_MONEY',
    positions: [{ position_id: 1, position, price: 0.4 }],
  })
  mockPosition = holding(4)
  const { result, rerender } = renderHook(() => useSale({ ...SPREAD, action: 'sell' }))
  act(() => result.current.edit({ amount: '10', maxText: '10' }))
  mockPosition = holding(8)
  rerender({})
  expect(result.current).toMatchObject({ isMax: false, sale: { contracts: 10, stake: 4 } })
})
