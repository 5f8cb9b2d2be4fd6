import { blockPlayer, type getSocialProfile, type Id, unblockPlayer } from '@quorvex/api'
import { useChoice } from '../choices'
import { socialKeys } from '../socialKeys'
import { COULD_NOT_UPDATE } from './queries'

type Profile = Awaited<ReturnType<typeof getSocialProfile>>

/** Takes true to block, false to unblock. */
export function useBlock(playerId: Id) {
  return useChoice({
    mutationFn: (on: boolean) => (on ? blockPlayer(playerId) : unblockPlayer(playerId)),
    itemOf: () => playerId,
    queryKey: socialKeys.profile(playerId),
    choose: ({ profile }: Profile, viewer_blocked: boolean): Profile => ({
      profile: { ...profile, viewer_blocked },
    }),
    meta: { changes: 'block', errorTitle: COULD_NOT_UPDATE },
  })
}
