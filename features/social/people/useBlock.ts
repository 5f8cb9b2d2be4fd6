import { blockPlayer, getSocialProfile, type Id, unblockPlayer } from '@quorvex/api'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { h2hKeys } from '../challenges/queries'
import { groupKeys } from '../groups/queries'
import { markStale, socialKeys } from '../socialKeys'
import { COULD_NOT_UPDATE, profileRead } from './queries'

/** Takes true to block, false to unblock. It changes every list in which one could meet the other. */
export function useBlock(playerId: Id) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (on: boolean) =>
      sendOrFind(
        () => (on ? blockPlayer(playerId) : unblockPlayer(playerId)),
        async () => {
          const { profile } = await getSocialProfile(playerId)
          return Boolean(profile.viewer_blocked) === on || undefined
        },
      ),
    onSuccess: () => {
      markStale(queryClient, [socialKeys.all, groupKeys.all, h2hKeys.all, ['players', 'search']])
      return profileRead(queryClient, playerId)
    },
    meta: { errorTitle: COULD_NOT_UPDATE },
  })
}
