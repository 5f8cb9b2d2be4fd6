import type { OwnKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { type MutationKey, useMutationState } from '@tanstack/react-query'

/** Names the player's writes about a record: whoever signs in next finds none of them. */
export function useWriteKey(record: OwnKey) {
  const { playerId } = useApi()
  return [...record, playerId]
}

/** What the player has sent about a record and nobody has answered yet, wherever that was: the latest last. */
export function useUnanswered<Request>(record: OwnKey): Request[] {
  return useUnderWay(useWriteKey(record))
}

/** The same by the name of the writes. */
export function useUnderWay<Request>(mutationKey: MutationKey): Request[] {
  return useMutationState({
    filters: { mutationKey, status: 'pending' },
    select: ({ state }) => state.variables as Request,
  })
}
