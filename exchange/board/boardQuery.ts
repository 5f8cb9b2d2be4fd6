import {
  type BoardContest,
  type BoardFilters,
  type BoardResponse,
  type ContestType,
  getBulkEvents,
  getMarketBoard,
  getPopularBoard,
} from '@quorvex/api'
import type { RecordKey } from '@quorvex/frame/freshness'
import { installIdReady } from '@quorvex/frame/session'
import { type QueryClient, queryOptions } from '@tanstack/react-query'

/**
 * What a board lists: the most traded contests of all leagues, the contests of one league, or a single one. A
 * contest is a game, a match or a tournament here.
 */
export type BoardScope =
  { popular: number } | { league_id: string } | { contest_id: string; contest_type: ContestType }

/** The board on the app's first page. */
export const POPULAR_BOARD = { popular: 10 }

const PAGE_SIZE = 100
const MAX_PAGES = 5

/** The query for a board. All hooks that show some part of a board use it, so they share one fetch. */
export function boardQuery(scope: BoardScope | undefined, allPages = false) {
  return queryOptions({
    queryKey: boardKey(scope, allPages),
    queryFn: async ({ client, queryKey }) => {
      await installIdReady
      const showFirst = (page: BoardResponse) => {
        if (!client.getQueryData(queryKey)) client.setQueryData(queryKey, page)
      }
      return fetchBoard(client, scope, allPages, showFirst)
    },
    staleTime: scope && 'popular' in scope ? 30_000 : 15_000,
    // `patchBoards` keeps the contests that a push doesn't change as the same objects. A deep comparison of
    // the whole board would only cost time.
    structuralSharing: false,
  })
}

/** Prefetches the popular board and its games before the first page is rendered. */
export async function prefetchPopularBoard(queryClient: QueryClient): Promise<void> {
  const { contests } = await queryClient.fetchQuery(boardQuery(POPULAR_BOARD))
  await queryClient.prefetchQuery(gamesQuery(contests))
}

/** The query for the scores and statuses of those contests that are games. */
export function gamesQuery(contests: BoardContest[] = []) {
  const ids = contests
    .filter(({ contest_type }) => contest_type === 'team')
    .map(({ contest_id }) => String(contest_id))
    // Sorted, so that the same games in another order share one cache entry.
    .sort((one, other) => Number(one) - Number(other))
  return queryOptions({
    queryKey: ['popular', 'events', ids.join(',')],
    queryFn: () => getBulkEvents({ attribute: 'event_id', values: ids }),
    staleTime: 300_000,
    meta: { silent: true },
  })
}

/** The query keys of all boards begin with this. */
export const BOARDS_KEY = ['board'] as const

/** `patchBoards` finds the boards that a push affects by these keys. */
function boardKey(scope: BoardScope | undefined, allPages: boolean): RecordKey {
  if (!scope) return [...BOARDS_KEY, 'none']
  if ('popular' in scope) return [...BOARDS_KEY, 'popular', scope.popular]
  if ('league_id' in scope) {
    return [...BOARDS_KEY, 'league', scope.league_id, allPages ? 'all' : 'page1']
  }
  return [...BOARDS_KEY, 'contest', scope.contest_id, scope.contest_type, 'page1']
}

async function fetchBoard(
  client: QueryClient,
  scope: BoardScope | undefined,
  allPages: boolean,
  showFirst: (page: BoardResponse) => void,
): Promise<BoardResponse> {
  // The URL of a market's page may lack the contest's id.
  if (!scope || ('contest_id' in scope && !scope.contest_id)) return {}
  if ('popular' in scope) {
    const board = await getPopularBoard(scope.popular)
    // Prefetched here, so that this request starts before the board is rendered.
    void client.prefetchQuery(gamesQuery(board.contests))
    return board
  }
  if ('contest_id' in scope) return getMarketBoard(scope)
  if (allPages) return addNextPages(scope, await getMarketBoard(scope, { limit: PAGE_SIZE }))

  const first = await getMarketBoard(scope)
  // The schedule also lists the games that are missing on the first page. Matches are only listed here, so if
  // there are any, the next pages are needed too.
  const hasMatches = first.contests?.some(({ contest_type }) => contest_type === 'match')
  if (!hasMatches || !first.next_cursor) return first
  showFirst(first)
  return addNextPages(scope, first)
}

async function addNextPages(scope: BoardFilters, first: BoardResponse): Promise<BoardResponse> {
  const contests = [...(first.contests ?? [])]
  let cursor = first.next_cursor
  for (let pages = 1; cursor && pages < MAX_PAGES; pages++) {
    const page = await getMarketBoard(scope, { limit: PAGE_SIZE, cursor })
    contests.push(...(page.contests ?? []))
    cursor = page.next_cursor
  }
  return { ...first, contests, next_cursor: cursor }
}
