import {
  invalidateAfterPush,
  recordsWhere,
  refetchRecords,
  watchRecords,
} from '@quorvex/frame/freshness'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { usePush, useSocket, useSocketAuthentication } from './socket/useSocket'

const roomRecords = recordsWhere(({ pushSource }) => pushSource === 'rooms')
const playerRecords = recordsWhere(({ pushSource }) => pushSource === 'player')

/**
 * Refetches cached records when the table in `frame/freshness/records.ts` says
 * so. Mounted once for the whole app.
 */
export function useFreshness() {
  const queryClient = useQueryClient()
  const { onOpen } = useSocket()
  const isRegistered = useSocketAuthentication()

  const receivesPlayerPushes = useEffectEvent(() => isRegistered)
  useEffect(() => watchRecords(queryClient, () => receivesPlayerPushes()), [queryClient])

  usePush('balance', () => invalidateAfterPush(queryClient, 'balance'))
  usePush('orderbook', ({ order_context_hash: hash }) =>
    invalidateAfterPush(queryClient, 'orderbook', hash),
  )
  usePush('notification', ({ data }) => {
    if (data?.category.startsWith('contests.')) invalidateAfterPush(queryClient, 'contests')
    if (data?.category === 'account.security') invalidateAfterPush(queryClient, 'account')
  })

  // Refetch after every connect, because earlier pushes were missed. That includes the first connect, because
  // the first fetches start before it.
  useEffect(
    () => onOpen(() => void refetchRecords(queryClient, roomRecords)),
    [queryClient, onOpen],
  )
  // Likewise, the service pushes nothing to the player before it has accepted their token.
  useEffect(() => {
    if (isRegistered) void refetchRecords(queryClient, playerRecords)
  }, [queryClient, isRegistered])
}
