import type { EngagementStatus } from '@quorvex/api'
import { markTold } from '@quorvex/frame/freshness'
import { useRoom } from '@quorvex/frame/realtime'
import { focusManager, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'

/** The service may tell of some kinds of contests only: of the others it is asked so often. */
const ASK_AGAIN_MS = 30_000

/**
 * Keeps all that a contest's page shows as it is: the game, the pot, the standings. It listens before the
 * first answer is here, whose status isn't known yet.
 */
export function useContestNews(engagementKey: string, status: EngagementStatus | undefined) {
  const queryClient = useQueryClient()
  useRoom('contest', engagementKey)
  const isRunning = status === 'open' || status === 'locked' || status === 'paused'
  useEffect(() => {
    if (!isRunning) return
    const asking = setInterval(() => {
      if (focusManager.isFocused()) markTold(queryClient, 'contest', engagementKey)
    }, ASK_AGAIN_MS)
    return () => clearInterval(asking)
  }, [queryClient, engagementKey, isRunning])
}
