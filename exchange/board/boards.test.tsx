/*
 * Tests the hooks that read boards from the query cache: how many pages a league's board fetches,
 * what shows before a fetch succeeds, and how often lists and rows render. The API is a mock and
 * `useLiveGames` is replaced, so no socket takes part. Pushes are simulated by writing a new board
 * under the key that the hooks read, and the hooks of a test share one query client through
 * `wrapper`. The last cases call `keepOrder` directly, without rendering.
 */
import type { BoardContest } from '@quorvex/api'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { BoardScope } from './boardQuery'
import { useBoardGame, useBoardOutline } from './useBoardOutline'
import { useMarketBoard } from './useMarketBoard'
import { keepOrder } from './useStableOrder'

/**
 * Jest moves `jest.mock` above the imports and lets its factories refer to outer variables only if
 * their names begin with `mock`. The arrow functions in the factories read these variables when
 * called, after they have been assigned.
 */
const mockGetMarketBoard = jest.fn()
const mockUseLiveGames = jest.fn()
jest.mock('@quorvex/api', () => ({
  getMarketBoard: (...args: unknown[]) => mockGetMarketBoard(...args),
}))
jest.mock('@quorvex/frame/session', () => ({ identified: Promise.resolve(), useApi: () => ({}) }))
jest.mock('./useLiveGames', () => ({
  // Passes on just the contests. A query key given as second argument is dropped, so the assertion
  // on the last call needs to match one argument.
  useLiveGames: (contests: unknown) => mockUseLiveGames(contests),
}))

const game = (contest_id: number): BoardContest => ({ contest_id, contest_type: 'team' })

let queryClient: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

beforeEach(() => {
  mockGetMarketBoard.mockReset()
  // A new client keeps boards cached by one test out of the next. Without `retry: false`, the
  // refused page would be requested again before `isError` becomes true.
  queryClient = new QueryClient({
    defaultOptions: { queries: { retry: false, gcTime: Number.POSITIVE_INFINITY } },
  })
})

test.each([
  ['one page takes one request', 1, 1],
  ['three pages takes three requests', 3, 3],
  ['nine pages is only fetched up to the fifth', 9, 5],
])('a league’s board of %s', async (_what, pages, requests) => {
  mockGetMarketBoard.mockImplementation(async (_league, { cursor = '1' }) => {
    const page = Number(cursor)
    // One contest per page makes the length of the list equal to the number of requests. With nine
    // pages, page 5 still returns the cursor '6', but `addNextPages` stops there: one first page
    // plus four in its loop.
    return { contests: [game(page)], next_cursor: page < pages ? String(page + 1) : undefined }
  })
  const board = renderHook(() => useMarketBoard({ league_id: '3' }, { allPages: true }), {
    wrapper,
  })
  await waitFor(() => expect(board.result.current.data).toHaveLength(requests))
  expect(mockGetMarketBoard).toHaveBeenCalledTimes(requests)
  expect(mockUseLiveGames).toHaveBeenLastCalledWith(expect.arrayContaining([game(1)]))
})

test('the matches on the first page of a league’s board show before the next pages have loaded', async () => {
  const match = (contest_id: number): BoardContest => ({ contest_id, contest_type: 'match' })
  // Holds the resolvers of the requests for next pages, so the test decides when and how they are
  // answered.
  const respond: ((answer: object | Promise<never>) => void)[] = []
  mockGetMarketBoard.mockImplementation((_league, { cursor } = {}) =>
    cursor
      ? new Promise(resolve => respond.push(resolve))
      : Promise.resolve({ contests: [match(1)], next_cursor: '2' }),
  )
  const board = renderHook(() => useBoardOutline({ league_id: '3' }), { wrapper })
  await waitFor(() => expect(board.result.current.data).toHaveLength(1))

  // Resolving with a rejected promise makes the request for page 2 fail. The first page must
  // survive this, as `showFirst` has already put it in the cache.
  respond[0]?.(Promise.reject(new Error('Refused')))
  await waitFor(() => expect(board.result.current.isError).toBe(true))
  expect(board.result.current.data).toHaveLength(1)

  void board.result.current.refetch()
  // A refetch starts again at page 1, so the second resolver exists only after that page has been
  // answered.
  await waitFor(() => expect(respond).toHaveLength(2))
  respond[1]?.({ contests: [match(2)] })
  await waitFor(() => expect(board.result.current.data).toHaveLength(2))
})

test('a game’s page shows the prices from the league’s board until its own load, and never another game’s', async () => {
  // The game's own request never settles, so data can only come from the league's board.
  mockGetMarketBoard.mockReturnValue(new Promise(() => undefined))
  queryClient.setQueryData(['board', 'league', '3', 'page1'], { contests: [game(4), game(5)] })
  const open = (contest_id: string): BoardScope => ({ contest_id, contest_type: 'team' })

  const board = renderHook((scope: BoardScope) => useMarketBoard(scope), {
    wrapper,
    initialProps: open('5'),
  })
  expect(board.result.current.data).toEqual([game(5)])
  expect(board.result.current.isPlaceholderData).toBe(true)

  // No cached board contains game 6. Showing nothing is right here, whereas keeping the previous
  // data would show the prices of game 5.
  board.rerender(open('6'))
  expect(board.result.current.data).toBeUndefined()
})

test('a price change re-renders only the row of that game, not the other rows or the list', async () => {
  mockGetMarketBoard.mockResolvedValue({ contests: [game(4), game(5)] })
  const league = { league_id: '3' }
  const renderList = jest.fn(() => useBoardOutline(league))
  // Defined once, outside the render function, because `createViewMemo` runs the view again when
  // it gets another function.
  const liquidityOf = ({ liquidity }: BoardContest) => liquidity
  const renderRow = jest.fn((id: string) => useBoardGame(league, 'team', id, liquidityOf))
  const list = renderHook(renderList, { wrapper })
  await waitFor(() => expect(list.result.current.data).toHaveLength(2))
  const [, own] = ['4', '5'].map(id => renderHook(() => renderRow(id), { wrapper }))
  // Forgets the renders of mounting and loading, so that the counts below cover just the price
  // change.
  renderList.mockClear()
  renderRow.mockClear()

  // Game 4 is a new object with equal content. Its row runs the view again, but the result is
  // unchanged, so it must not render.
  const contests = [game(4), { ...game(5), liquidity: 7 }]
  queryClient.setQueryData(['board', 'league', '3', 'page1'], { contests })
  await waitFor(() => expect(own?.result.current).toBe(7))
  expect(renderRow.mock.calls).toEqual([['5']])
  expect(renderList).not.toHaveBeenCalled()
})

test('a row that isn’t visible re-renders only every few seconds, and is current when it becomes visible', async () => {
  jest.useFakeTimers()
  const league = { league_id: '3' }
  const pushLiquidity = (liquidity: number, thenMs: number) =>
    act(async () => {
      const contests = [{ ...game(5), liquidity }]
      queryClient.setQueryData(['board', 'league', '3', 'page1'], { contests })
      await jest.advanceTimersByTimeAsync(thenMs)
    })
  // Fills the cache before the row mounts, as a row has its own fetching disabled.
  await pushLiquidity(1, 0)
  const liquidityOf = ({ liquidity }: BoardContest) => liquidity
  const row = renderHook(
    (isSeen: boolean) => useBoardGame(league, 'team', '5', liquidityOf, isSeen),
    { wrapper, initialProps: false },
  )
  // The interval of a hidden row is 3,000 ms times 1 to 2, so after one second it can't have
  // fired.
  await pushLiquidity(2, 1_000)
  expect(row.result.current).toBe(1)
  // Seven seconds after mounting, even the longest interval of just under six seconds has passed
  // once.
  await pushLiquidity(3, 6_000)
  expect(row.result.current).toBe(3)
  await pushLiquidity(4, 0)
  // No time passes between the push and this render, so the value must be read on becoming
  // visible, not at the next interval.
  row.rerender(true)
  expect(row.result.current).toBe(4)
  await pushLiquidity(5, 10)
  expect(row.result.current).toBe(5)
  jest.useRealTimers()
})

// In the second case, 1 stays before 3 although the new ranking has them the other way round, and
// 4 goes last although it now ranks first.
test.each([
  ['keeps its order when only the ranks change', ['1', '2', '3'], ['3', '1', '2'], ['1', '2', '3']],
  ['drops old contests and appends new ones', ['1', '2', '3'], ['4', '3', '1'], ['1', '3', '4']],
])('the popular list %s', (_what, before, now, expected) => {
  expect(keepOrder(before, now)).toEqual(expected)
})
