import type { Id } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { invalidateAfterPush, patchQuery, refetchQuery, throttle } from '@quorvex/frame/freshness'
import { useViewerKey } from '@quorvex/frame/player'
import { usePush, useRoom } from '@quorvex/frame/realtime'
import { announce } from '@quorvex/platform/announce'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { type Contest, endsAuction, mayOweFee, outbidSquaresIn, patchContest } from './patchContest'

const OUTBID_MARK_MS = 45_000
const CHECK_INTERVAL_MS = 5_000

type Mark = { squareId: string; at: number }

/**
 * Keeps a squares board up to date while it is visible. Returns the squares on which the player
 * was outbid in the last 45 seconds.
 */
export function useSquaresRealtime(engagementKey: string, playerId: Id | undefined): Set<string> {
  const queryClient = useQueryClient()
  const contestKey = useViewerKey(engagementKeys.detail(engagementKey))
  const [marks, setMarks] = useState<Mark[]>([])
  // Memoised, because the throttled function remembers when it last refetched.
  const refetchFee = useMemo(
    () => throttle(() => invalidateAfterPush(queryClient, 'squares', engagementKey)),
    [queryClient, engagementKey],
  )
  useRoom('squares', engagementKey)
  usePush('squares', update => {
    if (String(update.engagement_key) !== engagementKey) return
    patchQuery<Contest>(queryClient, contestKey, contest => patchContest(contest, update, playerId))
    if (endsAuction(update)) invalidateAfterPush(queryClient, 'squares', engagementKey)
    else if (mayOweFee(update, queryClient.getQueryData<Contest>(contestKey))) refetchFee()

    const outbidSquares = outbidSquaresIn(update, playerId)
    if (outbidSquares.length === 0) return
    announce('Outbid', 'polite')
    setMarks(marks => [
      ...marks.filter(({ squareId }) => !outbidSquares.includes(squareId)),
      ...outbidSquares.map(squareId => ({ squareId, at: Date.now() })),
    ])
  })

  // Pushes that arrive while the board isn't visible are missed, so refetch it when it appears.
  const refetch = useEffectEvent(() => void refetchQuery(queryClient, contestKey))
  useEffect(() => refetch(), [])

  useEffect(() => {
    if (marks.length === 0) return
    const timer = setInterval(() => {
      setMarks(marks => marks.filter(({ at }) => Date.now() - at < OUTBID_MARK_MS))
    }, CHECK_INTERVAL_MS)
    return () => clearInterval(timer)
  }, [marks.length])

  return new Set(marks.map(({ squareId }) => squareId))
}
