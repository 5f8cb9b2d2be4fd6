import type { OwnKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { useMutationState } from '@tanstack/react-query'

/** Names the player's writes about a record: whoever signs in next finds none of them. */
export function useWriteKey(record: OwnKey) {
  const { playerId } = useApi()
  return [...record, playerId]
}

/** What the player has sent about a record and nobody has answered yet, wherever that was: the latest last. */
export function useUnanswered<Request>(record: OwnKey): Request[] {
  return useMutationState({
    filters: { mutationKey: useWriteKey(record), status: 'pending' },
    select: ({ state }) => state.variables as Request,
  })
}
