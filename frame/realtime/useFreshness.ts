import { followRecords, markTold, readAnew, recordsWhere } from '@quorvex/frame/freshness'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { oncePerFrame } from './prices/oncePerFrame'
import { usePlayerSocket } from './socket/useSocket'

const ofRooms = recordsWhere(({ line }) => line === 'rooms')
const ofPlayer = recordsWhere(({ line }) => line === 'player')
const ofAnyLine = recordsWhere(({ line }) => line)
const notOfPlayer = recordsWhere(({ line }) => line && line !== 'player')

/** One of a hundred listed contests changes all the time: the lists are read anew no more often. */
const LISTS_REST_MS = 2_000

/** Keeps every record as fresh as its row in the table wants it: mounted once, beside the screens. */
export function useFreshness() {
  const queryClient = useQueryClient()
  const { onOpen, registered, ...news } = usePlayerSocket()
  const { onBalanceUpdate, onOrderbookStale, onContestUpdate } = news
  const { onNotification, onGroupUpdate, onSquaresUpdate, onThreadUpdate } = news

  useEffect(() => followRecords(queryClient), [queryClient])

  useEffect(() => {
    const tellLists = oncePerFrame(() => markTold(queryClient, 'contestListed'), LISTS_REST_MS)
    const ends = [
      onBalanceUpdate(() => markTold(queryClient, 'balance')),
      onOrderbookStale(({ order_context_hash: hash }) => markTold(queryClient, 'orderbook', hash)),
      onGroupUpdate(() => markTold(queryClient, 'group')),
      onThreadUpdate(({ anchor_key: key }) => markTold(queryClient, 'thread', key)),
      onContestUpdate(({ contest }) => {
        if (contest?.liquidity === 0) markTold(queryClient, 'emptied')
      }),
      // Named after the first contests that had it, it tells of any.
      onSquaresUpdate(({ engagement_key }) => {
        markTold(queryClient, 'contest', String(engagement_key))
        tellLists()
      }),
      onNotification(({ data }) => {
        if (data?.category.startsWith('contests.')) markTold(queryClient, 'contests')
      }),
    ]
    return () => {
      for (const end of ends) end()
    }
  }, [
    queryClient,
    onBalanceUpdate,
    onOrderbookStale,
    onContestUpdate,
    onNotification,
    onGroupUpdate,
    onSquaresUpdate,
    onThreadUpdate,
  ])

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
    if (registered) void readAnew(queryClient, ofPlayer)
  }, [queryClient, registered])

  useOnForeground(() => void readAnew(queryClient, ofPlayer))
  // The connection may not have noticed that the network was away.
  useOnReconnect(() => void readAnew(queryClient, ofAnyLine))
}
