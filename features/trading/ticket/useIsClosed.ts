import type { ContestType, OrderContextHash } from '@quorvex/api'
import { useLiveGames, useSportsEvent } from '@quorvex/exchange/board'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useAfterInteractions } from '@quorvex/frame'

/** Whether the contest takes no more orders. The ticket opens first, and asks then. */
export function useIsClosed(hash: OrderContextHash): boolean {
  const { contestId, contestType } = readOutcomeKey(hash)
  const contest = { contest_id: contestId, contest_type: contestType as ContestType }
  const isAtRest = useAfterInteractions()
  useLiveGames(isAtRest ? [contest] : [])
  const event = useSportsEvent(isAtRest ? contestId : undefined, contest.contest_type)
  return gameStatus(event.data).closed
}
