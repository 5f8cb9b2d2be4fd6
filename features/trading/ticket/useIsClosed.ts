import type { ContestType, OrderContextHash } from '@quorvex/api'
import { useContestEvent } from '@quorvex/exchange/board'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'

/** Whether the outcome's game takes no more orders: it may end while the ticket is open. */
export function useIsClosed(hash: OrderContextHash): boolean {
  const { contestId, contestType } = readOutcomeKey(hash)
  return gameStatus(useContestEvent(contestId, contestType as ContestType).data).closed
}
