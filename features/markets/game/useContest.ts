import type { BoardContest, ContestType } from '@quorvex/api'
import { useContestRealtime, useMarketBoard } from '@quorvex/exchange/board'
import { scheduleStatus } from '@quorvex/exchange/schedule'
import { useMinute } from '@quorvex/frame/dates'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { formatDate } from '@quorvex/ui'
import { useGameEvent } from './useGameEvent'

/** A game, match or tournament, live, with all that its pages tell of it. */
export function useContest(contestId: string, contestType: ContestType) {
  const board = useMarketBoard({ contest_id: contestId, contest_type: contestType })
  // The board follows what it lists, and may list nothing before the first market opens.
  const isListed = Boolean(board.data?.length)
  useContestRealtime(isListed ? [] : [{ contest_id: contestId, contest_type: contestType }])
  // Without the definitions a market's lines would run together.
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const { event, isAwaited } = useGameEvent(contestId, contestType)
  const now = useMinute()

  const reads = [board, definitions]
  const contests = board.data ?? []
  return {
    contest: contests.find(isOpened(contestId)) ?? contests[0],
    contests,
    event,
    status: scheduleStatus(event, formatDate, now),
    getDef: (marketId: string) => definitionsById.get(marketId),
    // What is told of a game stands above its prices: they are drawn together.
    isPending: isAwaited || reads.some(({ isPending }) => isPending),
    hasFailed: reads.some(({ isLoadingError }) => isLoadingError),
    retry: () => {
      for (const { isLoadingError, refetch } of reads) if (isLoadingError) void refetch()
    },
  }
}

function isOpened(contestId: string) {
  return ({ contest_id }: BoardContest) => String(contest_id) === contestId
}
