import {
  type BoardAnswer,
  type BoardContest,
  type BoardFilters,
  type ContestType,
  getBulkEvents,
  getMarketBoard,
  getPopularBoard,
} from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import { identified } from '@quorvex/frame/session'
import { type QueryClient, queryOptions } from '@tanstack/react-query'

/** The most traded contests of all leagues, a league's contests, or one contest alone. */
export type BoardScope =
  { popular: number } | { league_id: string } | { contest_id: string; contest_type: ContestType }

/** What the app opens with. */
export const POPULAR_BOARD = { popular: 10 }

const PAGE_SIZE = 100
const MOST_PAGES = 5

/** One board, whoever reads it and whatever of it. */
export function boardQuery(scope: BoardScope | undefined, allPages = false) {
  return queryOptions({
    queryKey: boardKey(scope, allPages),
    queryFn: async ({ client, queryKey }) => {
      await identified
      const showFirst = (page: BoardAnswer) => {
        if (!client.getQueryData(queryKey)) client.setQueryData(queryKey, page)
      }
      return readBoard(client, scope, allPages, showFirst)
    },
    staleTime: scope && 'popular' in scope ? 30_000 : 15_000,
    // A push leaves the other contests as they are. Comparing all of its own would only cost time.
    structuralSharing: false,
  })
}

/** The popular board and its games, before there is a screen to ask for them. */
export async function readPopularBoard(queryClient: QueryClient): Promise<void> {
  const { contests } = await queryClient.fetchQuery(boardQuery(POPULAR_BOARD))
  await queryClient.prefetchQuery(gamesQuery(contests))
}

/** How the games among some contests stand. */
export function gamesQuery(contests: BoardContest[] = []) {
  const ids = contests
    .filter(({ contest_type }) => contest_type === 'team')
    .map(({ contest_id }) => String(contest_id))
    // The same games in another order are the same question.
    .sort((one, other) => Number(one) - Number(other))
  return queryOptions({
    queryKey: ['popular', 'events', ids.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values: ids }),
    staleTime: 300_000,
    meta: { silent: true },
  })
}

/** What every board's key begins with. */
export const BOARDS_KEY = ['board'] as const

/** The pushes find the boards by these keys, whose ids are texts. */
function boardKey(scope: BoardScope | undefined, allPages: boolean): RecordKey {
  if (!scope) return [...BOARDS_KEY, 'none']
  if ('popular' in scope) return [...BOARDS_KEY, 'popular', scope.popular]
  if ('league_id' in scope) {
    return [...BOARDS_KEY, 'league', scope.league_id, allPages ? 'all' : 'page1']
  }
  return [...BOARDS_KEY, 'contest', scope.contest_id, scope.contest_type, 'page1']
}

async function readBoard(
  client: QueryClient,
  scope: BoardScope | undefined,
  allPages: boolean,
  showFirst: (page: BoardAnswer) => void,
): Promise<BoardAnswer> {
  // The address of a market may have lost its contest.
  if (!scope || ('contest_id' in scope && !scope.contest_id)) return {}
  if ('popular' in scope) {
    const board = await getPopularBoard(scope.popular)
    // Asked for here, they are on their way before the board is drawn.
    void client.prefetchQuery(gamesQuery(board.contests))
    return board
  }
  if ('contest_id' in scope) return getMarketBoard(scope)
  if (allPages) return withNextPages(scope, await getMarketBoard(scope, { limit: PAGE_SIZE }))

  const first = await getMarketBoard(scope)
  // Games stand on the schedule, too. Matches don't: those that the board left out would seem not to exist.
  const hasMatches = first.contests?.some(({ contest_type }) => contest_type === 'match')
  if (!hasMatches || !first.next_cursor) return first
  showFirst(first)
  return withNextPages(scope, first)
}

async function withNextPages(scope: BoardFilters, first: BoardAnswer): Promise<BoardAnswer> {
  const contests = [...(first.contests ?? [])]
  let cursor = first.next_cursor
  for (let pages = 1; cursor && pages < MOST_PAGES; pages++) {
    const page = await getMarketBoard(scope, { limit: PAGE_SIZE, cursor })
    contests.push(...(page.contests ?? []))
    cursor = page.next_cursor
  }
  return { ...first, contests, next_cursor: cursor }
}
