import type { League } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { meQuery } from './me'
import { leaguesQuery, marketsQuery, offeredLeagues } from './referenceData'
import { settingsQuery } from './settings'
import { balanceQuery } from './wallet'

/** What the shell shows of a signed-in player. */
export async function readPlayerAhead(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    queryClient.prefetchQuery(meQuery),
    queryClient.prefetchQuery(balanceQuery),
    queryClient.prefetchQuery(settingsQuery),
  ])
}

export async function readLeagues(queryClient: QueryClient): Promise<League[]> {
  return offeredLeagues((await queryClient.fetchQuery(leaguesQuery)).leagues)
}

/** The lists that nearly every screen looks names up in. */
export async function readReferenceAhead(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    queryClient.prefetchQuery(leaguesQuery),
    queryClient.prefetchQuery(marketsQuery),
  ])
}

/** Has the lists read before a screen asks for them: mounted once, beside the screens. */
export function useReferenceAhead() {
  const queryClient = useQueryClient()
  const { ready, playerId } = useApi()
  // Another player's session begins with an empty cache.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each player
  useEffect(() => {
    if (!ready) return
    void readReferenceAhead(queryClient)
  }, [ready, playerId, queryClient])
}
