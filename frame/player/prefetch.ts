import type { League } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { meQuery } from './me'
import { activeLeagues, leaguesQuery, marketsQuery } from './referenceData'
import { settingsQuery } from './settings'
import { balanceQuery } from './wallet'

/** Prefetches the data of the signed-in player that the app's bars show. */
export async function prefetchPlayer(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    queryClient.prefetchQuery(meQuery),
    queryClient.prefetchQuery(balanceQuery),
    queryClient.prefetchQuery(settingsQuery),
  ])
}

export async function fetchLeagues(queryClient: QueryClient): Promise<League[]> {
  return activeLeagues((await queryClient.fetchQuery(leaguesQuery)).leagues)
}

/** Prefetches the lists in which nearly every screen looks up names. */
export async function prefetchReferenceData(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    queryClient.prefetchQuery(leaguesQuery),
    queryClient.prefetchQuery(marketsQuery),
  ])
}

/** Prefetches these lists before a screen needs them. Mounted once for the whole app. */
export function usePrefetchReferenceData() {
  const queryClient = useQueryClient()
  const { ready, playerId } = useApi()
  // Prefetch again for another player, because the cache was emptied.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each player
  useEffect(() => {
    if (!ready) return
    void prefetchReferenceData(queryClient)
  }, [ready, playerId, queryClient])
}
