import type { BoardContest, ContestType } from '@quorvex/api'
import { useContestEvent, useMarketBoard } from '@quorvex/exchange/board'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useAfterInteractions } from '@quorvex/frame'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'

/** Returns a game, match or tournament with live prices, and everything else that its pages show. */
export function useGame(contestId: string, contestType: ContestType) {
  const isAtRest = useAfterInteractions()
  const board = useMarketBoard({ contest_id: contestId, contest_type: contestType })
  // The definitions tell which markets have lines. Without them, offers at different lines would be mixed up.
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const reads = [board, definitions]
  const contests = board.data ?? []
  // The page doesn't wait for the event. Without it, the game counts as open.
  const { data: event } = useContestEvent(contestId, contestType)
  const status = gameStatus(event)
  return {
    contest: contests.find(isOpened(contestId)) ?? contests[0],
    contests,
    event,
    // Only games have a score, not matches or tournaments.
    status: { ...status, showScore: status.showScore && contestType === 'team' },
    getDef: (marketId: string) => definitionsById.get(marketId),
    // Rendering the markets takes long, so the page opens without them.
    isPending: !isAtRest || reads.some(({ isPending }) => isPending),
    hasFailed: reads.some(({ isLoadingError }) => isLoadingError),
    retry: () => {
      for (const { isLoadingError, refetch } of reads) if (isLoadingError) void refetch()
    },
  }
}

function isOpened(contestId: string) {
  return ({ contest_id }: BoardContest) => String(contest_id) === contestId
}
