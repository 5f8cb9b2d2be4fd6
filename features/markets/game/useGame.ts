import type { BoardContest, ContestType } from '@quorvex/api'
import { useContestEvent, useMarketBoard } from '@quorvex/exchange/board'
import { gameStatus, scheduleGroup } from '@quorvex/exchange/schedule'
import { useAfterInteractions } from '@quorvex/frame'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'

/** A game, match or tournament, live, with all that its pages tell of it. */
export function useGame(contestId: string, contestType: ContestType) {
  const isAtRest = useAfterInteractions()
  const board = useMarketBoard({ contest_id: contestId, contest_type: contestType })
  // Without the definitions a market's lines would run together.
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const contests = board.data ?? []
  const contest = contests.find(isOpened(contestId)) ?? contests[0]
  const reads = [board, definitions]
  // Once a game has begun, only this tells whether it is over. Where it can't be read, the board alone counts.
  const event = useContestEvent(contestId, contestType)
  const { scheduled_datetime } = contest ?? {}
  const hasBegun = scheduleGroup({ event_id: contestId, scheduled_datetime }) === 'live'
  const isAwaited = hasBegun && event.isPending
  const status = gameStatus(event.data)
  return {
    contest,
    contests,
    event: event.data,
    // Only of games is the score known.
    status: { ...status, showScore: status.showScore && contestType === 'team' },
    getDef: (marketId: string) => definitionsById.get(marketId),
    // The markets take long to draw: a page opens without them.
    isPending: !isAtRest || isAwaited || reads.some(({ isPending }) => isPending),
    hasFailed: reads.some(({ isLoadingError }) => isLoadingError),
    retry: () => {
      for (const { isLoadingError, refetch } of reads) if (isLoadingError) void refetch()
    },
  }
}

function isOpened(contestId: string) {
  return ({ contest_id }: BoardContest) => String(contest_id) === contestId
}
