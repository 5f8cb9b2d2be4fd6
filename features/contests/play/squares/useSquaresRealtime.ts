import type { EngagementDetail } from '@quorvex/api'
import { engagementKeys } from '@quorvex/exchange/engagements'
import { useViewerKey } from '@quorvex/frame/player'
import { patchAnswer, usePush } from '@quorvex/frame/realtime'
import { useApi } from '@quorvex/frame/session'
import { useQueryClient } from '@tanstack/react-query'
import { patchContest } from './patchContest'

/** Brings in what is told of a board of squares, whatever its page shows: what a push holds isn't read again. */
export function useSquaresRealtime(engagementKey: string) {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  const contestKey = useViewerKey(engagementKeys.detail(engagementKey))
  usePush('contest', update => {
    if (String(update.engagement_key) !== engagementKey) return
    patchAnswer<EngagementDetail<'squares'>>(queryClient, contestKey, contest =>
      contest.engagement.engagement_type === 'squares'
        ? patchContest(contest, update, playerId)
        : contest,
    )
  })
}
