import { walletKeys } from '@quorvex/frame/player'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useSocket } from './useSocket'

/** What pushes keep current between reads. */
const KEPT_CURRENT = [
  ['board'],
  ['orderbook'],
  ['portfolioV2'],
  ['engagements', 'detail'],
  walletKeys.balance,
]

/** Reads again what may have changed while the connection was away: mounted once, by the tabs. */
export function useMissedPushes() {
  const queryClient = useQueryClient()
  const { onReturn } = useSocket()
  useEffect(
    () =>
      onReturn(() => {
        for (const queryKey of KEPT_CURRENT) void queryClient.invalidateQueries({ queryKey })
      }),
    [queryClient, onReturn],
  )
}
