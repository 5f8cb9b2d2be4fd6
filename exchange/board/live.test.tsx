/*
 * Tests how pushes from the socket reach cached boards and order tickets. Some tests hand pushes
 * straight to `patchBoards`, while others mount `useLiveGames` and call the listeners it
 * registered on a mock socket. The assertions then read the query cache, the result of
 * `useIsClosed` or the calls on the socket. Timers are fake, so a test that waits for an effect of
 * a push has to advance the clock itself.
 */
import type { BoardContest, BulkRequest } from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import type { GamePush } from '@quorvex/frame/realtime'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useIsClosed } from './queries'
import { patchBoards, useLiveGames } from './useLiveGames'

/** The listeners on the mock socket. Tests call them to simulate a push. */
const mockListeners = new Set<(update: GamePush) => void>()
/**
 * A single object for all callers of `useSocket`, so hooks mounted side by side share its rooms
 * and listeners.
 */
const mockSocket = {
  isOpen: jest.fn(() => true),
  join: jest.fn(),
  leave: jest.fn(),
  // Ignores the name of the event and returns the function that unsubscribes, so `mockListeners`
  // holds just what is currently subscribed.
  on: (_game: string, newListener: (update: GamePush) => void) => {
    mockListeners.add(newListener)
    return () => void mockListeners.delete(newListener)
  },
}
jest.mock('@quorvex/frame/realtime', () => ({
  ...jest.requireActual('@quorvex/frame/realtime'),
  useSocket: () => mockSocket,
}))

let mockStatus = 'live'
/**
 * Builds the response of a bulk endpoint, such as `{ events: [{ event_id: '5', status: 'live' }]
 * }`. The status is read at the time of the call, so a changed `mockStatus` shows up only in a
 * later fetch.
 */
const mockFetch = async (list: string, id: string, values: string[]) => ({
  [list]: values.map(value => ({ [id]: value, status: mockStatus })),
})
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getBulkEvents: ({ values }: BulkRequest) => mockFetch('events', 'event_id', values as string[]),
  getBulkMatches: ({ values }: BulkRequest) => mockFetch('matches', 'match_id', values as string[]),
  getBulkTournaments: ({ values }: BulkRequest) =>
    mockFetch('tournaments', 'tournament_id', values as string[]),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  // `useContestEvent` doesn't fetch unless this is ready.
  useApi: () => ({ ready: true }),
}))

const game = (contest_id: number, title = 'old'): BoardContest => ({
  contest_id,
  contest_type: 'team',
  title,
})
/**
 * These must equal the keys that `boardKey` builds, because `patchBoards` tells from the key which
 * contests belong on a board.
 */
const LEAGUE = ['board', 'league', '3', 'all'] as const
const OWN_BOARD = ['board', 'contest', '5', 'team', 'page1'] as const

let queryClient: QueryClient
const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}
const titles = (key: RecordKey) =>
  queryClient
    .getQueryData<{ contests: BoardContest[] }>(key)
    ?.contests.map(({ contest_id, title }) => `${contest_id} ${title}`)

beforeEach(() => {
  jest.useFakeTimers()
  // Clears the recorded calls but keeps return values, so a value set for `isOpen` in one test
  // lasts until another is set.
  jest.clearAllMocks()
  // Boards set by hand have no observer, so a finite `gcTime` could remove them once the clock
  // advances.
  const FOREVER = { gcTime: Number.POSITIVE_INFINITY, staleTime: Number.POSITIVE_INFINITY }
  queryClient = new QueryClient({ defaultOptions: { queries: FOREVER } })
})

test.each<[string, RecordKey, number[], string[]]>([
  ['replaces the old one on its league’s board', LEAGUE, [4, 5, 6], ['4 old', '5 new', '6 old']],
  ['doesn’t change the popular board', ['board', 'popular', 20], [5, 4], ['5 old', '4 old']],
  [
    'is updated on its own board, which keeps its other contests',
    OWN_BOARD,
    [5, 9],
    ['5 new', '9 old'],
  ],
  ['is added to its own board if that is empty', OWN_BOARD, [], ['5 new']],
  ['isn’t added to a league’s board that doesn’t contain it', LEAGUE, [4], ['4 old']],
])('a pushed contest %s', (_what, key, listed, expected) => {
  queryClient.setQueryData(key, { contests: listed.map(id => game(id)), next_cursor: 'more' })
  // Only the first push may have an effect. The second shares its id with game 4 but is a
  // tournament, and the third names game 6 without bringing a contest, so the old one stays. Ids
  // are strings here and numbers on the boards, so they must match across both forms.
  patchBoards(queryClient, [
    { contest_id: '5', contest_type: 'team', contest: game(5, 'new') },
    { contest_id: '4', contest_type: 'tournament', contest: game(4, 'a tournament') },
    { contest_id: '6', contest_type: 'team' },
  ])
  expect(titles(key)).toEqual(expected)
  // Patching replaces contests but has to keep the other fields, or the board would lose its
  // cursor.
  expect(queryClient.getQueryData(key)).toMatchObject({ next_cursor: 'more' })
})

test('a push doesn’t reset the age of the cached board', () => {
  queryClient.setQueryData(LEAGUE, { contests: [game(5)] }, { updatedAt: 1_000 })
  patchBoards(queryClient, [{ contest_id: 5, contest_type: 'team', contest: game(5, 'new') }])
  // With a newer timestamp, a board would count as freshly fetched after a push, although its
  // other contests are as old as before.
  expect(queryClient.getQueryState(LEAGUE)?.dataUpdatedAt).toBe(1_000)
})

test('pushes still update a board after the game’s page that covered it has been closed', async () => {
  queryClient.setQueryData(LEAGUE, { contests: [game(5)] })
  const five = [{ contest_id: '5', contest_type: 'team' as const }]
  renderHook(() => useLiveGames(five), withCache)
  // A second user of the same game. Its unmounting must not end the subscription that the first
  // one still needs.
  const page = renderHook(() => useLiveGames(five), withCache)
  page.unmount()
  for (const listener of mockListeners) {
    listener({ contest_id: 5, contest_type: 'team', contest: game(5, 'new') })
  }
  await act(async () => jest.advanceTimersByTimeAsync(20))
  expect(titles(LEAGUE)).toEqual(['5 new'])
})

test.each(['team', 'match', 'tournament'] as const)(
  'in a contest of the type "%s", an order ticket learns from a push that the contest is over',
  async contest_type => {
    // The previous case leaves this at 'final'.
    mockStatus = 'live'
    const ticket = renderHook(() => useIsClosed(`${contest_type}:5:1:home:team:2:0`), withCache)
    renderHook(() => useLiveGames([{ contest_id: 5 }]), withCache)
    // Gives the deferred contest id time to arrive and the first fetch time to finish.
    await act(async () => jest.advanceTimersByTimeAsync(20))
    expect(ticket.result.current).toBe(false)
    // The pushed contest below carries no status. 'final' is what the mock endpoints answer from
    // now on.
    mockStatus = 'final'
    // The ticket and the other hook watch the same contest but share one listener. The check also
    // keeps the loop below from passing over an empty set.
    expect(mockListeners.size).toBe(1)
    const contest = { ...game(5), contest_type, liquidity: 0 }
    for (const listener of mockListeners) listener({ contest_id: 5, contest_type, contest })
    await act(async () => jest.advanceTimersByTimeAsync(20))
    expect(ticket.result.current).toBe(true)
  },
)

test('a contest that is pushed while its board is being fetched replaces the version in the response', async () => {
  // `queryFn` replaces this with the resolver of its promise, which lets the test push before the
  // response arrives.
  let respond = (_board: object) => {}
  const queryFn = () => new Promise<object>(resolve => (respond = resolve))
  const fetchPromise = queryClient.fetchQuery({ queryKey: LEAGUE, queryFn })
  // Nothing is cached under this key yet, so the push can't be applied now and has to be kept
  // until the response is in.
  patchBoards(queryClient, [{ contest_id: 5, contest_type: 'team', contest: game(5, 'new') }])
  respond({ contests: [game(5), game(6)], next_cursor: 'more' })
  await fetchPromise
  expect(titles(LEAGUE)).toEqual(['5 new', '6 old'])
})

test.each([
  ['is refetched after joining the rooms of its contests', true],
  ['isn’t refetched after joining rooms while the socket is still connecting', false],
])('a board %s', (_when, isOpen) => {
  // Set in both cases, because clearing the mocks doesn't restore the return value.
  mockSocket.isOpen.mockReturnValue(isOpen)
  queryClient.setQueryData(LEAGUE, { contests: [game(5)] })
  const isStale = () => queryClient.getQueryState(LEAGUE)?.isInvalidated
  const show = (contest_id: string) => [{ contest_id, contest_type: 'match' as const }]
  const screen = renderHook((contests: ReturnType<typeof show>) => useLiveGames(contests, LEAGUE), {
    ...withCache,
    initialProps: show('6'),
  })
  // Mounting with the first contest doesn't mark the board as stale, even if the socket is open.
  // Changing to another contest does, but only while it is open.
  expect(isStale()).toBe(false)
  screen.rerender(show('5'))
  expect(isStale()).toBe(isOpen)
})

test('the rooms of a board’s contests are left when the board is unmounted', () => {
  const contests = [
    { contest_id: '5', contest_type: 'team' as const },
    { contest_id: '6', contest_type: 'team' as const },
  ]
  // Two contests, so that leaving just one of the rooms would fail the test.
  renderHook(() => useLiveGames(contests), withCache).unmount()
  expect(mockSocket.leave.mock.calls).toEqual([
    ['game', '5'],
    ['game', '6'],
  ])
})
