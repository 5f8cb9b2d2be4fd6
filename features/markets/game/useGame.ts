import type { BoardContest, ContestType, SportsEvent } from '@quorvex/api'
import { useMarketBoard } from '@quorvex/exchange/board'
import { scheduleStatus } from '@quorvex/exchange/schedule'
import { useNow } from '@quorvex/frame/dates'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { formatDate } from '@quorvex/ui'
import { useGameEvent } from './useGameEvent'

/** A game, match or tournament, live, with all that its pages tell of it. */
export function useGame(contestId: string, contestType: ContestType) {
  const board = useMarketBoard({ contest_id: contestId, contest_type: contestType })
  // Without the definitions a market's lines would run together.
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const reads = [board, definitions]
  const arePricesPending = reads.some(({ isPending }) => isPending)
  const contests = board.data ?? []
  const contest = contests.find(isOpened(contestId)) ?? contests[0]

  const { event: read, told } = useGameEvent(contestId, contestType, !arePricesPending)
  const event = told === 'late' ? inBrief(read, contest) : read
  const now = useNow(event?.scheduled_datetime)
  return {
    contest,
    contests,
    event,
    status: scheduleStatus(event, formatDate, now),
    getDef: (marketId: string) => definitionsById.get(marketId),
    // What is told of a game stands above its prices: they are drawn together.
    isPending: arePricesPending || told === 'awaited',
    hasFailed: reads.some(({ isLoadingError }) => isLoadingError),
    retry: () => {
      for (const { isLoadingError, refetch } of reads) if (isLoadingError) void refetch()
    },
  }
}

/** What comes late fills the places that are there, without another line above the prices. */
function inBrief(event: SportsEvent | undefined, contest: BoardContest | undefined) {
  if (!event) {
    return (
      contest && { event_id: contest.contest_id, scheduled_datetime: contest.scheduled_datetime }
    )
  }
  const lines = { event_sub_title: '', away_sub_title: '', home_sub_title: '' }
  return { ...event, ...lines, info: undefined, event_scoring: [] }
}

function isOpened(contestId: string) {
  return ({ contest_id }: BoardContest) => String(contest_id) === contestId
}
