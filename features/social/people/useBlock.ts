import { blockPlayer, getSocialProfile, type Id, unblockPlayer } from '@quorvex/api'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { COULD_NOT_UPDATE } from './queries'

/** Takes true to block, false to unblock. It changes every list in which one could meet the other. */
export function useBlock(playerId: Id) {
  return useWrite({
    mutationFn: (on: boolean) =>
      sendOrFind(
        () => (on ? blockPlayer(playerId) : unblockPlayer(playerId)),
        async () => {
          const { profile } = await getSocialProfile(playerId)
          return Boolean(profile.viewer_blocked) === on || undefined
        },
      ),
    meta: { changes: 'block', errorTitle: COULD_NOT_UPDATE },
  })
}
