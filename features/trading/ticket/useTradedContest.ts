import type { ContestType } from '@quorvex/api'
import { useLiveGames, useSportsEvent } from '@quorvex/exchange/board'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { useAfterInteractions } from '@quorvex/frame'

/** How the contest stands while the ticket is open. The ticket opens first, and asks then. */
export function useTradedContest({ order_context_hash, scheduledAt }: SlipSelection) {
  const { contestId, contestType } = readOutcomeKey(order_context_hash)
  const contest = { contest_id: contestId, contest_type: contestType as ContestType }
  const isAtRest = useAfterInteractions()
  useLiveGames(isAtRest ? [contest] : [])
  const event = useSportsEvent(isAtRest ? contestId : undefined, contest.contest_type).data
  return {
    /** It takes no more orders. */
    isClosed: gameStatus(event).closed,
    /** It may begin before the time that was known when the outcome was picked. */
    scheduledAt: event?.scheduled_datetime ?? scheduledAt,
  }
}
