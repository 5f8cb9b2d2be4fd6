import { type BoardAnswer, type BoardContest, type ContestType, getMarketBoard } from '@quorvex/api'
import { useContestRealtime } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'

/** A league's contests, or one contest alone. */
export type BoardScope = { league_id: string } | { contest_id: string; contest_type: ContestType }

type BoardOptions = {
  /** A league's whole board, not only its first page. */
  allPages?: boolean
}

const PAGE_SIZE = 100
const MOST_PAGES = 5

/** What can be traded, with prices that stay live while the caller is on the screen. */
export function useMarketBoard(scope: BoardScope | undefined, { allPages }: BoardOptions = {}) {
  const { ready } = useApi()
  const queryClient = useQueryClient()
  const board = useQuery({
    queryKey: boardKey(scope, allPages),
    queryFn: () => readBoard(scope, allPages),
    select: answer => answer.contests ?? [],
    enabled: ready && scope !== undefined,
    // A league may keep the last one's list for a moment. A game never shows another game's prices.
    placeholderData: before =>
      scope && 'contest_id' in scope ? seededBoard(queryClient, scope) : before,
  })
  useContestRealtime(board.data?.map(roomOf) ?? [])
  return board
}

/** The pushes find the boards by these keys, whose ids are texts. */
function boardKey(scope: BoardScope | undefined, allPages = false) {
  if (!scope) return ['board', 'none']
  if ('league_id' in scope) return ['board', 'league', scope.league_id, allPages ? 'all' : 'page1']
  return ['board', 'contest', scope.contest_id, scope.contest_type, 'page1']
}

async function readBoard(scope: BoardScope | undefined, allPages = false): Promise<BoardAnswer> {
  if (!scope) return {}
  if (!allPages || 'contest_id' in scope) return getMarketBoard(scope)

  const first = await getMarketBoard(scope, { limit: PAGE_SIZE })
  const contests = [...(first.contests ?? [])]
  let cursor = first.next_cursor
  for (let pages = 1; cursor && pages < MOST_PAGES; pages++) {
    const page = await getMarketBoard(scope, { limit: PAGE_SIZE, cursor })
    contests.push(...(page.contests ?? []))
    cursor = page.next_cursor
  }
  return { ...first, contests, next_cursor: cursor }
}

/** A game opened from a board shows that board's prices until its own are here. */
function seededBoard(
  queryClient: QueryClient,
  { contest_id, contest_type }: Extract<BoardScope, { contest_id: string }>,
): BoardAnswer | undefined {
  for (const [, board] of queryClient.getQueriesData<BoardAnswer>({ queryKey: ['board'] })) {
    const contest = board?.contests?.find(
      each => String(each.contest_id) === contest_id && each.contest_type === contest_type,
    )
    if (contest) return { message: 'seeded', contests: [contest] }
  }
  return undefined
}

function roomOf({ contest_id, contest_type }: BoardContest) {
  return { contest_id: String(contest_id), contest_type }
}
