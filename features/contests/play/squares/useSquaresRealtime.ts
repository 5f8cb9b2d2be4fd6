import type { EngagementDetail, Id } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { useViewerKey } from '@quorvex/frame/player'
import { type ContestPush, patchAnswer, usePush } from '@quorvex/frame/realtime'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { lostIn, patchContest } from './patchContest'

const MARK_MS = 45_000
const LOOK_EVERY_MS = 5_000

type Mark = { squareId: string; at: number }

/** Brings what is told of a board in, ahead of the next read, and remembers which squares the player has just lost. */
export function useSquaresRealtime(engagementKey: string, playerId: Id | undefined) {
  const queryClient = useQueryClient()
  const [outbid, setOutbid] = useState<Mark[]>([])

  const contestKey = useViewerKey(engagementKeys.detail(engagementKey))

  const receive = (update: ContestPush) => {
    patchAnswer<EngagementDetail<'squares'>>(queryClient, contestKey, contest =>
      patchContest(contest, update, playerId),
    )
    const lost = lostIn(update, playerId)
    if (lost.length === 0) return
    setOutbid(marks => [
      ...marks.filter(({ squareId }) => !lost.includes(squareId)),
      ...lost.map(squareId => ({ squareId, at: Date.now() })),
    ])
  }
  usePush('contest', update => {
    if (String(update.engagement_key) === engagementKey) receive(update)
  })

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
