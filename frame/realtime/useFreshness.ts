import { followRecords, markTold, readAnew, recordsWhere } from '@quorvex/frame/freshness'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { usePlayerLine, usePush, useSocket } from './socket/useSocket'

const ofRooms = recordsWhere(({ line }) => line === 'rooms')
const ofPlayer = recordsWhere(({ line }) => line === 'player')

/** Keeps every record as fresh as its row in the table wants it: mounted once, beside the screens. */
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

  // Also at the start: the first reads leave before the connection is up …
  useEffect(() => onOpen(() => void readAnew(queryClient, ofRooms)), [queryClient, onOpen])
  // … and before the service knows where to push.
  useEffect(() => {
    if (isRegistered) void readAnew(queryClient, ofPlayer)
  }, [queryClient, isRegistered])
}
