import { blockPlayer, type Id, unblockPlayer } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { COULD_NOT_UPDATE } from './queries'

/** Takes true to block, false to unblock. It changes every list in which one could meet the other. */
export function useBlock(playerId: Id) {
  return useWrite({
    mutationFn: (on: boolean) => (on ? blockPlayer(playerId) : unblockPlayer(playerId)),
    itemOf: () => playerId,
    meta: { changes: 'block', errorTitle: COULD_NOT_UPDATE },
  })
}
