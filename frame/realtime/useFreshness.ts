import { followRecords, markTold, readAnew, recordsWhere } from '@quorvex/frame/freshness'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { oncePerFrame } from './prices/oncePerFrame'
import { usePlayerLine, usePush, useSocket } from './socket/useSocket'

const ofRooms = recordsWhere(({ line }) => line === 'rooms')
const ofPlayer = recordsWhere(({ line }) => line === 'player')
const ofAnyLine = recordsWhere(({ line }) => line)
const notOfPlayer = recordsWhere(({ line }) => line && line !== 'player')

/** One of a hundred listed contests changes all the time: the lists are read anew no more often. */
const LISTS_REST_MS = 2_000

/** Keeps every record as fresh as its row in the table wants it: mounted once, beside the screens. */
export function useFreshness() {
  const queryClient = useQueryClient()
  const { onOpen } = useSocket()
  const isRegistered = usePlayerLine()

  useEffect(() => followRecords(queryClient), [queryClient])

  const [tellLists] = useState(() =>
    oncePerFrame(() => markTold(queryClient, 'contestListed'), LISTS_REST_MS),
  )
  usePush('balance', () => markTold(queryClient, 'balance'))
  usePush('orderbook', ({ order_context_hash: hash }) => markTold(queryClient, 'orderbook', hash))
  usePush('group', () => markTold(queryClient, 'group'))
  usePush('thread', ({ anchor_key: key }) => markTold(queryClient, 'thread', key))
  usePush('game', ({ contest }) => {
    if (contest?.liquidity === 0) markTold(queryClient, 'emptied')
  })
  usePush('contest', ({ engagement_key }) => {
    markTold(queryClient, 'contest', String(engagement_key))
    tellLists()
  })
  usePush('notification', ({ data }) => {
    if (data?.category.startsWith('contests.')) markTold(queryClient, 'contests')
  })

  // Also at the start: the first reads leave before the connection is up.
  const wasOpen = useRef(false)
  useEffect(
    () =>
      onOpen(() => {
        void readAnew(queryClient, wasOpen.current ? notOfPlayer : ofRooms)
        wasOpen.current = true
      }),
    [queryClient, onOpen],
  )

  // They leave before the service knows where to push, too.
  useEffect(() => {
    if (isRegistered) void readAnew(queryClient, ofPlayer)
  }, [queryClient, isRegistered])

  useOnForeground(() => void readAnew(queryClient, ofPlayer))
  // The connection may not have noticed that the network was away.
  useOnReconnect(() => void readAnew(queryClient, ofAnyLine))
}
