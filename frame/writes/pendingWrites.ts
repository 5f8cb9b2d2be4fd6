import type { PlayerRecordKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { type MutationKey, useMutationState } from '@tanstack/react-query'

/**
 * Returns a mutation key for the player's writes to a record. It contains the player's id, so another player
 * who signs in next doesn't see them as pending.
 */
export function useWriteKey(record: PlayerRecordKey) {
  const { playerId } = useApi()
  return [...record, playerId]
}

/** Returns the player's pending requests for a record, from all pages, the latest last. */
export function usePendingWrites<Request>(record: PlayerRecordKey): Request[] {
  return usePendingRequests(useWriteKey(record))
}

/** Returns the requests of all pending mutations with this key, the latest last. */
export function usePendingRequests<Request>(mutationKey: MutationKey): Request[] {
  return useMutationState({
    filters: { mutationKey, status: 'pending' },
    select: ({ state }) => state.variables as Request,
  })
}
