import { ownTurn } from '@quorvex/frame/dates'
import {
  followRecords,
  markTold,
  readAnew,
  readInTurn,
  recordsWhere,
} from '@quorvex/frame/freshness'
import { useOnForeground, useOnReconnect } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { usePlayerLine, usePush, useSocket } from './socket/useSocket'

const ofRooms = recordsWhere(({ line }) => line === 'rooms')
const ofPlayer = recordsWhere(({ line }) => line === 'player')
const ofAnyLine = recordsWhere(({ line }) => line)
const notOfPlayer = recordsWhere(({ line }) => line && line !== 'player')

/** Within this time everybody has asked for a contest that has closed. */
const TURN_MS = 1_000

/** Keeps every record as fresh as its row in the table wants it: mounted once, beside the screens. */
export function useFreshness() {
  const queryClient = useQueryClient()
  const { onOpen } = useSocket()
  const isRegistered = usePlayerLine()

  useEffect(() => followRecords(queryClient), [queryClient])

  usePush('balance', () => markTold(queryClient, 'balance'))
  usePush('orderbook', ({ order_context_hash: hash }) => markTold(queryClient, 'orderbook', hash))
  usePush('group', () => markTold(queryClient, 'group'))
  usePush('thread', ({ anchor_key: key }) => markTold(queryClient, 'thread', key))
  // A game without offers goes on being pushed, which is no news.
  const emptied = useRef(new Set<string>())
  usePush('game', ({ contest_id, contest_type, contest }) => {
    const game = `${contest_type}:${contest_id}`
    if (contest?.liquidity !== 0) emptied.current.delete(game)
    else if (!emptied.current.has(game)) {
      emptied.current.add(game)
      markTold(queryClient, 'game', String(contest_id))
      markTold(queryClient, 'gameListed')
    }
  })
  const stages = useRef(new Map<string, string>())
  usePush('contest', ({ engagement_key, squares, status }) => {
    const key = String(engagement_key)
    const before = stages.current.get(key)
    if (status) stages.current.set(key, status)
    if (before && status && before !== status) {
      const tell = () => markTold(queryClient, 'contest', key, { isUrgent: true })
      setTimeout(tell, ownTurn(TURN_MS))
    } else {
      // While squares are sold, nothing else changes with them.
      const isHeld = squares !== undefined && status === 'open'
      markTold(queryClient, 'contest', key, { isHeld })
    }
    markTold(queryClient, 'contestListed')
  })
  usePush('notification', ({ data }) => {
    if (data?.category.startsWith('contests.')) markTold(queryClient, 'contests')
    if (data?.category === 'account.security') markTold(queryClient, 'account')
  })

  // Also at the start: the first reads leave before the connection is up.
  useEffect(
    () =>
      onOpen(isAgain => {
        if (isAgain) readInTurn(queryClient, notOfPlayer)
        else void readAnew(queryClient, ofRooms)
      }),
    [queryClient, onOpen],
  )

  // They leave before the service knows where to push, too.
  const wasRegistered = useRef(false)
  useEffect(() => {
    if (!isRegistered) return
    if (wasRegistered.current) readInTurn(queryClient, ofPlayer)
    else void readAnew(queryClient, ofPlayer)
    wasRegistered.current = true
  }, [queryClient, isRegistered])

  useOnForeground(() => void readAnew(queryClient, ofPlayer))
  // The connection may not have noticed that the network was away.
  useOnReconnect(() => void readAnew(queryClient, ofAnyLine))
}
