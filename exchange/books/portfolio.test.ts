/*
 * Checks how entries are written to the two cached portfolio books and to cached orders, and how
 * toasts are held back. Each test starts with a new client whose books are loaded but empty; the
 * test of an unloaded portfolio clears them first. The last test needs no cache, only the set of
 * narrations that the toasts module keeps.
 */
import type { OrderActivity, PortfolioEntry } from '@quorvex/api'
import { QueryClient } from '@tanstack/react-query'
import type { PortfolioBooks } from './portfolioBooks'
import { isNarrated, narrateOutcome } from './toasts'
import { PORTFOLIO_KEY } from './usePortfolio'
import { patchEntries, writeEntries } from './writeEntries'

jest.mock('@quorvex/frame/player', () => ({}))

const entry = (market_type: PortfolioEntry['market_type'], position = 5): PortfolioEntry => ({
  order_context_hash: 'a',
  market_type,
  position,
})

let queryClient: QueryClient
const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)

beforeEach(() => {
  queryClient = new QueryClient()
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: {} }, { updatedAt: 0 })
})
afterEach(() => queryClient.clear())

test('an entry is written to the book of its own market type, and the other book stays the same object', () => {
  writeEntries(queryClient, [{ hash: 'a', entry: entry('FOR_MONEY') }])
  const before = books()
  // The entry's own FREE wins over the FOR_MONEY passed beside it.
  writeEntries(queryClient, [{ hash: 'a', entry: entry('FREE', 7), marketType: 'FOR_MONEY' }])
  expect(books()).toEqual({ FOR_MONEY: { a: entry('FOR_MONEY') }, FREE: { a: entry('FREE', 7) } })
  // Identity matters because ownOrdersIn caches its grouping by book object: a copy would be
  // grouped again.
  expect(books()?.FOR_MONEY).toBe(before?.FOR_MONEY)

  // A null entry carries no market type, so marketType has to name the book.
  writeEntries(queryClient, [{ hash: 'a', entry: null, marketType: 'FREE' }])
  expect(books()).toEqual(before)
})

test('an updated entry keeps its position in the portfolio, so that cards with buttons don’t move', () => {
  writeEntries(
    queryClient,
    ['a', 'b'].map(hash => ({ hash, entry: entry('FOR_MONEY') })),
  )
  writeEntries(queryClient, [{ hash: 'a', entry: entry('FOR_MONEY', 7) }])
  // Object keys keep their insertion order, so removing a and adding it again would put it last.
  expect(Object.keys(books()?.FOR_MONEY ?? {})).toEqual(['a', 'b'])
})

test('writing an entry doesn’t reset the age of the cached portfolio', () => {
  writeEntries(queryClient, [{ hash: 'a', entry: entry('FREE') }])
  // The staleTime counts from this timestamp, so a newer one would put off the next refetch.
  expect(queryClient.getQueryState(PORTFOLIO_KEY)?.dataUpdatedAt).toBe(0)
})

test('an order’s entry isn’t written to a portfolio that hasn’t loaded', () => {
  queryClient.clear()
  patchEntries(queryClient, [{ hash: 'a', entry: entry('FREE') }])
  expect(books()).toBeUndefined()
})

test('selling a position removes its entry from the cached order, but not from an order in the other book', () => {
  const orders = { 1: entry('FOR_MONEY'), 2: entry('FREE') }
  for (const [id, held] of Object.entries(orders)) {
    queryClient.setQueryData(['orderActivity', id], { order: { order_id: id }, entry: held })
  }
  // Both cached orders hold an entry for outcome a, so only the market type tells them apart.
  patchEntries(queryClient, [{ hash: 'a', entry: null, marketType: 'FOR_MONEY' }])
  const left = ['1', '2'].map(id => queryClient.getQueryData<OrderActivity>(['orderActivity', id]))
  expect(left.map(story => story?.entry)).toEqual([null, orders[2]])
})

test('toasts about an outcome are suppressed until the screen that shows it allows them again', () => {
  const release = narrateOutcome('a')
  expect([isNarrated('a', 'filled'), isNarrated('b', 'filled')]).toEqual([true, false])
  release()
  expect(isNarrated('a', 'filled')).toBe(false)
})
