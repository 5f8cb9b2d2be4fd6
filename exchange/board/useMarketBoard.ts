import type { BoardAnswer, BoardContest } from '@quorvex/api'
import { useOwnOrders } from '@quorvex/exchange/books'
import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'
import { BOARDS_KEY, type BoardScope, boardQuery } from './boardQuery'
import { othersOffers } from './othersOffers'
import { useLiveGames } from './useLiveGames'

/** Always the same, for its readers to rest. */
const NONE: BoardContest[] = []

type BoardOptions = {
  /** A league's whole board, not only its first page. */
  allPages?: boolean
}

/** What can be traded, with prices that stay live while the caller is on the screen. */
export function useMarketBoard(scope: BoardScope | undefined, { allPages }: BoardOptions = {}) {
  const queryClient = useQueryClient()
  const own = useOwnOrders()
  const query = boardQuery(scope, allPages)
  const board = useQuery({
    ...query,
    select: ({ contests = NONE }) => othersOffers(contests, own),
    enabled: scope !== undefined,
    // A league may keep the last one's list for a moment. A game never shows another game's prices.
    placeholderData: before =>
      scope && 'contest_id' in scope ? seededBoard(queryClient, scope) : before,
  })
  // A contest that is named is followed from the start, also before its first market opens.
  const named = scope && 'contest_id' in scope ? [scope] : []
  useLiveGames([...named, ...(board.data ?? [])], query.queryKey)
  return board
}

/** A game opened from a board shows that board's prices until its own are here. */
function seededBoard(
  queryClient: QueryClient,
  { contest_id, contest_type }: Extract<BoardScope, { contest_id: string }>,
): BoardAnswer | undefined {
  for (const [, board] of queryClient.getQueriesData<BoardAnswer>({ queryKey: BOARDS_KEY })) {
    const contest = board?.contests?.find(
      each => String(each.contest_id) === contest_id && each.contest_type === contest_type,
    )
    if (contest) return { message: 'seeded', contests: [contest] }
  }
  return undefined
}
