import { type CurrentPlayer, getPlayerProfile } from '@quorvex/api'
import { markChanged } from '@quorvex/frame/freshness'
import { sendOrFind } from '@quorvex/frame/writes'
import { within } from '@quorvex/platform/pause'
import { useQueryClient } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'

export const meQuery = {
  queryKey: ['auth', 'me'] as const,
  queryFn: getPlayerProfile,
  staleTime: 30_000,
}

/** Who is signed in. */
export function useMe() {
  return useAccountQuery({ ...meQuery, select: answer => answer.player })
}

/** So long an edit waits for the record to show it. What comes later shows when it comes. */
const LONGEST_READ_MS = 3_000

/**
 * Sends an edit of the player's own record, and has it read anew. Where the answer gets lost, the record
 * tells whether the edit was made.
 */
export function useEditMe() {
  const queryClient = useQueryClient()
  return async (send: () => Promise<unknown>, isMade: (player: CurrentPlayer) => boolean) => {
    await sendOrFind(send, async () => {
      // Past the cache, which may be waiting for an answer from before the edit.
      const { player } = await getPlayerProfile()
      return isMade(player) || undefined
    })
    const isRead = markChanged(queryClient, 'profile')
    await within(LONGEST_READ_MS, isRead)
  }
}
