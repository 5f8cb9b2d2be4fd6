import type { EngagementDetail, Id } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { refresh } from '@quorvex/frame/freshness'
import { useViewerKey } from '@quorvex/frame/player'
import { patchAnswer, type SquaresUpdate, useSocket } from '@quorvex/frame/realtime'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { lostIn, patchContest } from './patchContest'

const MARK_MS = 45_000
const LOOK_EVERY_MS = 5_000

type Mark = { squareId: string; at: number }

/** Keeps a board current while it is shown, and remembers which squares the player has just lost. */
export function useSquaresRealtime(engagementKey: string, playerId: Id | undefined) {
  const queryClient = useQueryClient()
  const { joinBoard, leaveBoard, onSquaresUpdate } = useSocket()
  const [outbid, setOutbid] = useState<Mark[]>([])

  const contestKey = useViewerKey(engagementKeys.detail(engagementKey))
  const standingsKey = useViewerKey(engagementKeys.leaderboard(engagementKey))

  const receive = useEffectEvent((update: SquaresUpdate) => {
    patchAnswer<EngagementDetail<'squares'>>(queryClient, contestKey, contest =>
      patchContest(contest, update, playerId),
    )
    // Offers, digits and standings are only in the answers.
    for (const queryKey of [contestKey, standingsKey]) void refresh(queryClient, queryKey)
    const lost = lostIn(update, playerId)
    if (lost.length === 0) return
    setOutbid(marks => [
      ...marks.filter(({ squareId }) => !lost.includes(squareId)),
      ...lost.map(squareId => ({ squareId, at: Date.now() })),
    ])
  })

  useEffect(() => {
    joinBoard(engagementKey)
    const stop = onSquaresUpdate(update => {
      if (String(update.engagement_key) !== engagementKey) return
      receive(update)
    })
    return () => {
      stop()
      leaveBoard(engagementKey)
    }
  }, [engagementKey, joinBoard, leaveBoard, onSquaresUpdate])

  const hasMarks = outbid.length > 0
  useEffect(() => {
    if (!hasMarks) return
    const timer = setInterval(() => {
      setOutbid(marks => marks.filter(({ at }) => Date.now() - at < MARK_MS))
    }, LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [hasMarks])

  return new Set(outbid.map(({ squareId }) => squareId))
}
