import { walletKeys } from '@quorvex/frame/player'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { refresher } from '../cache/refresher'
import { useSocket } from './useSocket'

/** What the pushes of rooms keep current between reads. */
const OF_ROOMS = [['board'], ['orderbook'], ['engagements', 'detail']]

/** What the player's own pushes keep current. */
const OF_PLAYER = [['portfolioV2'], ['orderActivity'], walletKeys.balance]

/** Reads again what may have changed while nobody was told: mounted once, beside the screens. */
export function useMissedPushes() {
  const queryClient = useQueryClient()
  const { onReturn, registered } = useSocket()

  useEffect(
    () =>
      onReturn(() => {
        for (const queryKey of OF_ROOMS) void queryClient.invalidateQueries({ queryKey })
      }),
    [queryClient, onReturn],
  )

  // Also at the start: the first reads leave before the service knows where to push.
  useEffect(() => {
    if (!registered) return
    for (const queryKey of OF_PLAYER) void refresher(queryClient, queryKey)()
  }, [queryClient, registered])
}
