/*
 * Checks how single entries are written to the cached portfolio, one query that holds both books,
 * and how an outcome is narrated. Each test gets a new `QueryClient` with two empty books, and
 * `books` reads the cache anew at each call. Narrated outcomes live in module state instead, which
 * no hook here resets, so the last test releases its own.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { QueryClient } from '@tanstack/react-query'
import { isNarrated, narrateOutcome } from './announcing'
import type { PortfolioBooks } from './portfolioBooks'
import { PORTFOLIO_KEY } from './usePortfolio'
import { patchEntry, writeEntry } from './writeEntry'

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
  // With a time of 0, a write that stamps the current time, as `setQueryData` does by default,
  // becomes visible.
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: {} }, { updatedAt: 0 })
})
afterEach(() => queryClient.clear())

test('an entry goes to its own book, whatever the order was for, and the other book rests', () => {
  writeEntry(queryClient, 'a', entry('FOR_MONEY'))
  const before = books()
  writeEntry(queryClient, 'a', entry('FREE', 7), 'FOR_MONEY')
  expect(books()).toEqual({ FOR_MONEY: { a: entry('FOR_MONEY') }, FREE: { a: entry('FREE', 7) } })
  expect(books()?.FOR_MONEY).toBe(before?.FOR_MONEY)

  // `null` carries no `market_type`, so here the last argument has to name the book.
  writeEntry(queryClient, 'a', null, 'FREE')
  expect(books()).toEqual(before)
})

test('an entry that changes keeps its place: cards with buttons are drawn in that order', () => {
  for (const hash of ['a', 'b']) writeEntry(queryClient, hash, entry('FOR_MONEY'))
  // Removing the entry and adding it again would give `['b', 'a']`, since object keys like these
  // keep their insertion order.
  writeEntry(queryClient, 'a', entry('FOR_MONEY', 7))
  expect(Object.keys(books()?.FOR_MONEY ?? {})).toEqual(['a', 'b'])
})

test('a write makes the books look no fresher than they are', () => {
  writeEntry(queryClient, 'a', entry('FREE'))
  expect(queryClient.getQueryState(PORTFOLIO_KEY)?.dataUpdatedAt).toBe(0)
})

test('books that can’t be read don’t pass for whole by one order', () => {
  // Drops the empty books from `beforeEach`, so that the patch finds no portfolio at all.
  queryClient.clear()
  patchEntry(queryClient, 'a', entry('FREE'))
  expect(books()).toBeUndefined()
})

test('an outcome is narrated until its screen lets go', () => {
  const release = narrateOutcome('a')
  expect([isNarrated('a'), isNarrated('b')]).toEqual([true, false])
  release()
  expect(isNarrated('a')).toBe(false)
})
