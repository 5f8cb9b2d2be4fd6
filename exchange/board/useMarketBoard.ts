import type { BoardContest, BoardResponse } from '@quorvex/api'
import { useOwnOrders } from '@quorvex/exchange/books'
import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'
import { BOARDS_KEY, type BoardScope, boardQuery } from './boardQuery'
import { useLiveGames } from './useLiveGames'
import { withoutOwnOffers } from './withoutOwnOffers'

/** One stable array, so that components reading it don't re-render. */
const NO_CONTESTS: BoardContest[] = []

type BoardOptions = {
  /** Whether to fetch a league's whole board instead of only its first page. */
  allPages?: boolean
}

/**
 * Returns a board's contests without the player's own offers. Pushes keep the prices current while the caller
 * is mounted.
 */
export function useMarketBoard(scope: BoardScope | undefined, { allPages }: BoardOptions = {}) {
  const queryClient = useQueryClient()
  const ownOrders = useOwnOrders()
  const query = boardQuery(scope, allPages)
  const board = useQuery({
    ...query,
    select: ({ contests = NO_CONTESTS }) => withoutOwnOffers(contests, ownOrders),
    enabled: scope !== undefined,
    // While another league's board loads, keep showing the previous one. A single contest must not do that,
    // because it would show another contest's prices.
    placeholderData: before =>
      scope && 'contest_id' in scope ? findCachedBoard(queryClient, scope) : before,
  })
  // Subscribe to a single contest even while its board is empty: the first push brings its first market.
  const named = scope && 'contest_id' in scope ? [scope] : []
  useLiveGames([...named, ...(board.data ?? [])], query.queryKey)
  return board
}

/**
 * Finds the contest on a cached board, such as the one it was opened from. Its prices are shown until the
 * contest's own board has loaded.
 */
function findCachedBoard(
  queryClient: QueryClient,
  { contest_id, contest_type }: Extract<BoardScope, { contest_id: string }>,
): BoardResponse | undefined {
  for (const [, board] of queryClient.getQueriesData<BoardResponse>({ queryKey: BOARDS_KEY })) {
    const contest = board?.contests?.find(
      each => String(each.contest_id) === contest_id && each.contest_type === contest_type,
    )
    if (contest) return { message: 'seeded', contests: [contest] }
  }
  return undefined
}
