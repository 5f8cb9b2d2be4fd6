import { followRecords, markTold, readAnew, recordsWhere } from '@quorvex/frame/freshness'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { usePlayerLine, usePush, useSocket } from './socket/useSocket'

const ofRooms = recordsWhere(({ line }) => line === 'rooms')
const ofPlayer = recordsWhere(({ line }) => line === 'player')

/**
 * Refetches cached records when the table in `frame/freshness/records.ts` says
 * so. Mounted once for the whole app.
 */
export function useFreshness() {
  const queryClient = useQueryClient()
  const { onOpen } = useSocket()
  const isRegistered = usePlayerLine()

  const isLineUp = useEffectEvent(() => isRegistered)
  useEffect(() => followRecords(queryClient, () => isLineUp()), [queryClient])

  usePush('balance', () => markTold(queryClient, 'balance'))
  usePush('orderbook', ({ order_context_hash: hash }) => markTold(queryClient, 'orderbook', hash))
  usePush('notification', ({ data }) => {
    if (data?.category.startsWith('contests.')) markTold(queryClient, 'contests')
    if (data?.category === 'account.security') markTold(queryClient, 'account')
  })

  // Refetch after every connect, because earlier pushes were missed. That includes the first connect, because
  // the first fetches start before it.
  useEffect(() => onOpen(() => void readAnew(queryClient, ofRooms)), [queryClient, onOpen])
  // Likewise, the service pushes nothing to the player before it has accepted their token.
  useEffect(() => {
    if (isRegistered) void readAnew(queryClient, ofPlayer)
  }, [queryClient, isRegistered])
}
