import type { Id } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { bringIn, markTold, refresh } from '@quorvex/frame/freshness'
import { useViewerKey } from '@quorvex/frame/player'
import { usePush, useRoom } from '@quorvex/frame/realtime'
import { announce } from '@quorvex/platform/announce'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { type Contest, lostIn, patchContest, tellsAll } from './patchContest'

const MARK_MS = 45_000
const LOOK_EVERY_MS = 5_000

type Mark = { squareId: string; at: number }

/**
 * Keeps a board of squares live while it is shown. Gives the squares that the player has lost to a higher
 * bid a moment ago.
 */
export function useSquaresRealtime(engagementKey: string, playerId: Id | undefined): Set<string> {
  const queryClient = useQueryClient()
  const contestKey = useViewerKey(engagementKeys.detail(engagementKey))
  const [marks, setMarks] = useState<Mark[]>([])
  useRoom('squares', engagementKey)
  usePush('squares', update => {
    if (String(update.engagement_key) !== engagementKey) return
    bringIn<Contest>(queryClient, contestKey, contest => patchContest(contest, update, playerId))
    const contest = queryClient.getQueryData<Contest>(contestKey)
    if (!tellsAll(update, contest)) markTold(queryClient, 'squares', engagementKey)

    const lost = lostIn(update, playerId)
    if (lost.length === 0) return
    announce('Outbid', 'polite')
    setMarks(marks => [
      ...marks.filter(({ squareId }) => !lost.includes(squareId)),
      ...lost.map(squareId => ({ squareId, at: Date.now() })),
    ])
  })

  // What was pushed before the board came into sight, or while another tab was open, is never repeated.
  const readAnew = useEffectEvent(() => void refresh(queryClient, contestKey))
  useEffect(() => readAnew(), [])

  useEffect(() => {
    if (marks.length === 0) return
    const timer = setInterval(() => {
      setMarks(marks => marks.filter(({ at }) => Date.now() - at < MARK_MS))
    }, LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [marks.length])

  return new Set(marks.map(({ squareId }) => squareId))
}
