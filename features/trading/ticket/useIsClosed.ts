import type { ContestType, OrderContextHash } from '@quorvex/api'
import { useContestEvent, useContestRealtime } from '@quorvex/exchange/board'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { contestStatus } from '@quorvex/exchange/schedule'
import { useAfterInteractions } from '@quorvex/frame'

/** Whether the contest takes no more orders. The ticket opens first, and asks then. */
export function useIsClosed(hash: OrderContextHash): boolean {
  const { contestId, contestType } = readOutcomeKey(hash)
  const contest = { contest_id: contestId, contest_type: contestType as ContestType }
  const isAtRest = useAfterInteractions()
  useContestRealtime(isAtRest ? [contest] : [])
  const event = useContestEvent(isAtRest ? contestId : undefined, contest.contest_type)
  return contestStatus(event.data).closed
}
