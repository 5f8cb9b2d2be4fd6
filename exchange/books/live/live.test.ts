import type { PortfolioEntry } from '@quorvex/api'
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { narrateOutcome } from '../announcing'
import type { PortfolioBooks } from '../portfolioBooks'
import { booksQuery, PORTFOLIO_KEY } from '../usePortfolio'
import { patchEntry } from '../writeEntry'
import { tellInParts } from './bitByBit'
import { announcementOf, describeChange, orderIdFor, touchedOrder } from './changes'
import { followReads } from './followReads'
import { applyRemoteEntry } from './usePortfolioRealtime'

const mockRead = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPortfolioV2: () => mockRead(),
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

test.each<[string, PortfolioEntry | undefined, PortfolioEntry | null, string | undefined]>([
  [
    'a fill, though its order ended with it',
    working,
    entry({ position: 12.4, position_price: 0.396 }),
    'Filled · Foxes win — 12 @ 40¢',
  ],
  [
    'a fill of another price than the position’s before',
    { ...held, invested: 10 },
    entry({ position: 54, position_price: 0.37, invested: 20.15 }),
    'Filled · Foxes win — 29 @ 35¢',
  ],
  [
    'a sale',
    { ...held, invested: 13.75 },
    entry({ position: 5, cash_from_sales: 13, invested: 2.75 }),
    'Sold · Foxes win — 20 contracts for $11.00',
  ],
  [
    'a sale above cost',
    { ...held, invested: 11.25 },
    entry({ position: 5, cash_from_sales: 13, invested: 2.25 }),
    'Sold · Foxes win — 20 contracts for $11.00, $2.00 of it when the game settles',
  ],
  ['a sale that brings nothing yet', held, entry(), 'Sold · Foxes win — 25 contracts'],
  [
    'a sale that ends the entry',
    { ...held, resting_sell_orders: [resting(4)] },
    null,
    'Sold · Foxes win — 25 contracts',
  ],
  ['the game’s settlement', held, null, undefined],
  [
    'one order’s end',
    working,
    { ...working, resting_buy_orders: [resting(1), resting(2)] },
    'Order no longer working · Foxes win',
  ],
  ['three orders’ end', working, null, '3 orders no longer working · Foxes win'],
  ['a trace of rounding', held, { ...held, position: 25.0001 }, undefined],
])('%s is told as it is', (_case, previous, next, told) => {
  const change = describeChange(previous, next)
  expect(change && announcementOf(change, 'Foxes win')).toBe(told)
})

test('a change leads to the order behind it', () => {
  const orderOf = (previous: PortfolioEntry, next: PortfolioEntry) => {
    const change = describeChange(previous, next)
    return change && orderIdFor(change, previous, next)
  }
  const before = entry({ position: 5, positions: [fill(7, 1)] })
  const more = entry({ position: 9, positions: [fill(7, 1), fill(8, 2)] })
  expect(orderOf(before, more)).toBe('2')
  // The fills are those of before: the first is the best guess.
  expect(orderOf(before, { ...more, positions: [fill(7, 1)] })).toBe('1')
  expect(orderOf(working, { ...working, resting_buy_orders: [resting(1), resting(3)] })).toBe('2')
  expect(orderOf(held, entry({ position: 5 }))).toBeUndefined()
})

test('an order that fills bit by bit is told at first, then once a minute and at its end', () => {
  const sale = (open_amt: number, cash_from_sales: number) =>
    entry({
      position: open_amt,
      invested: open_amt * 0.5,
      cash_from_sales,
      resting_sell_orders: open_amt > 0 ? [{ ...resting(9), open_amt }] : [],
    })
  const states = [sale(20, 0), sale(16, 2), sale(12, 4), sale(8, 6), sale(4, 8), sale(0, 10)]
  const told: string[] = []
  jest.useFakeTimers()
  const pass = (index: number) => {
    const [previous, next] = [states[index], states[index + 1]]
    const change = describeChange(previous, next)
    const touched = touchedOrder(previous, next)
    if (change && touched) {
      tellInParts(change, touched, due => told.push(announcementOf(due, 'Foxes win')))
    }
  }
  pass(0)
  pass(1)
  pass(2)
  expect(told).toEqual(['Sold · Foxes win — 4 contracts for $2.00'])
  // Also when nothing more is sold.
  jest.advanceTimersByTime(60_000)
  expect(told.slice(1)).toEqual(['Sold · Foxes win — 8 contracts for $4.00'])
  pass(3)
  pass(4)
  jest.advanceTimersByTime(120_000)
  expect(told.slice(2)).toEqual(['Sold · Foxes win — 8 contracts for $4.00'])
  jest.useRealTimers()
})

test('what an order has bought is told with its end', () => {
  const part = (contracts: number, price: number) => ({ kind: 'filled', contracts, price }) as const
  const told: unknown[] = []
  const tell = (change: Parameters<typeof tellInParts>[0], isWorking = true) =>
    tellInParts(change, { orderId: '8', isWorking }, due => told.push(due))
  tell(part(5, 0.4))
  tell(part(10, 0.4))
  tell(part(10, 0.3))
  tell({ kind: 'gone', orders: 1 }, false)
  expect(told).toEqual([part(5, 0.4), part(20, 0.35)])
})

describe('a push', () => {
  let queryClient: QueryClient
  const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)

  beforeEach(() => {
    queryClient = new QueryClient()
    queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: { a: working }, FREE: { a: working } })
  })
  afterEach(() => {
    queryClient.clear()
    jest.restoreAllMocks()
  })

  test('changes its own book and says what is new', () => {
    const news = applyRemoteEntry(queryClient, 'a', { entry: null, market_type: 'FREE' })
    expect(news).toMatchObject({ change: { kind: 'gone', orders: 3 }, title: 'Foxes win' })
    expect(books()).toEqual({ FOR_MONEY: { a: working }, FREE: {} })
  })

  test('that repeats the answer to the player’s own action is no news, but a fill right after it is', () => {
    patchEntry(queryClient, 'a', held)
    expect(applyRemoteEntry(queryClient, 'a', { entry: { ...held } })).toBeUndefined()
    const filled = { ...held, position: 30 }
    expect(applyRemoteEntry(queryClient, 'a', { entry: filled })?.change.kind).toBe('filled')
  })

  test('isn’t undone by an answer to the player’s own action that took longer', () => {
    const release = narrateOutcome('a')
    const filled = { ...held, position: 30 }
    applyRemoteEntry(queryClient, 'a', { entry: filled })
    release()
    patchEntry(queryClient, 'a', held)
    expect(books()?.FOR_MONEY.a).toEqual(filled)
    expect(queryClient.getQueryState(PORTFOLIO_KEY)?.isInvalidated).toBe(true)
  })

  test('tells nothing before the books have been read', () => {
    queryClient.clear()
    expect(applyRemoteEntry(queryClient, 'a', { entry: held })).toBeUndefined()
    expect(books()).toBeUndefined()
  })
})

describe('a read of the books', () => {
  const queryClient = new QueryClient()
  const told: unknown[] = []
  let stop: () => void
  const read = async (a: PortfolioEntry, meanwhile?: () => void) => {
    let answer: (portfolio: object) => void = () => undefined
    mockRead.mockReturnValue(new Promise(resolve => (answer = resolve)))
    const end = queryClient.fetchQuery({ ...booksQuery, staleTime: 0 })
    meanwhile?.()
    answer({ portfolio: { a } })
    await end
  }

  beforeEach(() => {
    queryClient.clear()
    told.length = 0
    const stopFollowing = followReads(queryClient, (previous, next) =>
      told.push(describeChange(previous, next)),
    )
    // A screen that shows them has the cache tell of more than the answer.
    const screen = new QueryObserver(queryClient, { ...booksQuery, enabled: false })
    const stopShowing = screen.subscribe(() => undefined)
    stop = () => {
      stopFollowing()
      stopShowing()
    }
  })
  afterEach(() => {
    stop()
    queryClient.clear()
  })

  test('tells what has filled since the last, once, and nothing at first', async () => {
    await read(held)
    expect(told).toEqual([])
    await read({ ...held, position: 69 })
    await read({ ...held, position: 69 })
    expect(told).toEqual([expect.objectContaining({ kind: 'filled', contracts: 44 })])
  })

  test('neither undoes nor repeats what was pushed while it was under way', async () => {
    await read(held)
    const filled = { ...held, position: 30 }
    await read(held, () => applyRemoteEntry(queryClient, 'a', { entry: filled }))
    await read(filled)
    expect(told).toEqual([])
    expect(queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)?.FOR_MONEY.a).toEqual(filled)
  })
})
