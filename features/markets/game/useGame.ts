import type { BoardContest, ContestType } from '@quorvex/api'
import { useContestEvent, useMarketBoard } from '@quorvex/exchange/board'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useAfterInteractions } from '@quorvex/frame'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'

/** Returns a game, match or tournament with live prices, and everything else that its pages show. */
export function useGame(contestId: string, contestType: ContestType) {
  const isIdle = useAfterInteractions()
  const board = useMarketBoard({ contest_id: contestId, contest_type: contestType })
  // The definitions tell which markets have lines. Without them, offers at different lines would be mixed up.
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const queries = [board, definitions]
  const contests = board.data ?? []
  // The page doesn't wait for the event. Without it, the game counts as open.
  const { data: event } = useContestEvent(contestId, contestType)
  const status = gameStatus(event)
  return {
    contest: contests.find(hasId(contestId)) ?? contests[0],
    contests,
    event,
    // Only games have a score, not matches or tournaments.
    status: { ...status, showScore: status.showScore && contestType === 'team' },
    getDef: (marketId: string) => definitionsById.get(marketId),
    // Rendering the markets takes long, so the page opens without them.
    isPending: !isIdle || queries.some(({ isPending }) => isPending),
    hasFailed: queries.some(({ isLoadingError }) => isLoadingError),
    retry: () => {
      for (const { isLoadingError, refetch } of queries) if (isLoadingError) void refetch()
    },
  }
}

function hasId(contestId: string) {
  return ({ contest_id }: BoardContest) => String(contest_id) === contestId
}
