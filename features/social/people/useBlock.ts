/*
 * Blocks or unblocks one player and shows the choice in that player's cached profile, through the
 * shared hook for optimistic choices.
 */
import { blockPlayer, type getSocialProfile, type Id, unblockPlayer } from '@quorvex/api'
import { socialKeys } from '../socialKeys'
import { useOptimisticChoice } from '../useOptimisticChoice'
import { COULD_NOT_UPDATE } from './queries'

type Profile = Awaited<ReturnType<typeof getSocialProfile>>

/** Takes true to block, false to unblock. */
export function useBlock(playerId: Id) {
  return useOptimisticChoice({
    mutationFn: (on: boolean) => (on ? blockPlayer(playerId) : unblockPlayer(playerId)),
    itemOf: () => playerId,
    queryKey: socialKeys.profile(playerId),
    // Copies the profile instead of changing it, so the cached object stays intact.
    applyChoice: ({ profile }: Profile, viewer_blocked: boolean): Profile => ({
      profile: { ...profile, viewer_blocked },
    }),
    meta: { changes: 'block', errorTitle: COULD_NOT_UPDATE },
  })
}
