/*
 * These tests drive useMonthHistory through a real query client, with the session and the history
 * service mocked. The mocked service serves a month of mockSettled positions, using the index of
 * the next position as the cursor, and notes each cursor it is asked for. The tests set
 * mockSettled and mockFailing before they render the hook, then check the reported rows and status
 * against the noted cursors.
 */
import type { HistoryPage, HistoryQuery } from '@quorvex/api'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useMonthHistory } from './useMonthHistory'

/** The number of settled positions that the mocked service returns, in pages of 100. */
let mockSettled: number
/**
 * While true, only requests with a cursor are rejected, so the first page still arrives. Jest
 * moves jest.mock above the imports and lets its factories use outer variables only if their names
 * start with "mock".
 */
let mockFailing: boolean
const mockCursors: (string | undefined)[] = []

jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))
jest.mock('@quorvex/api', () => ({
  getPortfolioHistoryV2: async ({ cursor, limit = 0 }: HistoryQuery): Promise<HistoryPage> => {
    mockCursors.push(cursor)
    if (mockFailing && cursor) throw new Error('Unable to get history')
    const from = Number(cursor ?? 0)
    // With 250 positions, the cursor "200" gives min(300, 250) = 250, so the last page has 50
    // entries and no next cursor.
    const to = Math.min(from + limit, mockSettled)
    return {
      entries: Array.from({ length: to - from }, (_, index) => ({
        order_context_hash: String(from + index),
      })),
      pagination: { has_more: to < mockSettled, next_cursor: to < mockSettled ? String(to) : null },
    }
  },
}))

/**
 * With the default retries, a failing page would be requested again after growing delays before
 * the query reported an error.
 */
const queryClient = new QueryClient({ defaultOptions: { queries: { retry: false } } })

const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}

beforeEach(() => {
  mockFailing = false
  // Emptied in place, because the mocked service keeps pushing to this same array.
  mockCursors.length = 0
})
afterEach(() => queryClient.clear())

test('all pages of a month load automatically, and the month counts as loaded after the last one', async () => {
  mockSettled = 250
  const seen = new Set<string>()
  renderHook(() => {
    const { rows, status } = useMonthHistory('FOR_MONEY', new Date())
    seen.add(`${rows.length} ${status}`)
  }, withCache)
  await waitFor(() => expect([...seen].at(-1)).toBe('250 loaded'))
  // A status that turned to "loaded" too early would leave a second entry here, such as "100
  // loaded".
  expect([...seen].filter(state => state.endsWith('loaded'))).toHaveLength(1)
  expect(mockCursors).toEqual([undefined, '100', '200'])
})

test('a month counts as failed if one of its pages fails, and a retry loads the missing pages', async () => {
  mockSettled = 150
  mockFailing = true
  const month = renderHook(() => useMonthHistory('FREE', new Date()), withCache)
  await waitFor(() => expect(month.result.current.status).toBe('failed'))
  expect(mockCursors).toEqual([undefined, '100'])

  mockFailing = false
  // Refetching requests the page that is already there again. Its success clears the error, and
  // the hook's effect then goes on to the cursor "100".
  await act(() => month.result.current.refetch())
  await waitFor(() => expect(month.result.current.status).toBe('loaded'))
  expect(month.result.current.rows).toHaveLength(150)
})
