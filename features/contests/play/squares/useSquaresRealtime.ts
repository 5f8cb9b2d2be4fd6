import type { EngagementDetail, Id } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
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

  const receive = useEffectEvent((update: SquaresUpdate) => {
    if (String(update.engagement_key) !== engagementKey) return
    const queryKey = engagementKeys.detail(engagementKey)
    patchAnswer<EngagementDetail<'squares'>>(queryClient, queryKey, contest =>
      patchContest(contest, update, playerId),
    )
    const lost = lostIn(update, playerId)
    if (lost.length > 0) {
      setOutbid(marks => [
        ...marks.filter(({ squareId }) => !lost.includes(squareId)),
        ...lost.map(squareId => ({ squareId, at: Date.now() })),
      ])
    }
    // What follows on the auction, such as the digits, is only in the contest itself.
    if (update.status && update.status !== 'open') {
      void queryClient.invalidateQueries({ queryKey })
      void queryClient.invalidateQueries({ queryKey: engagementKeys.leaderboard(engagementKey) })
    }
  })

  useEffect(() => {
    joinBoard(engagementKey)
    const stop = onSquaresUpdate(receive)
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
