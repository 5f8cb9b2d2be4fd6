import { prefetchPopularBoard } from '@quorvex/exchange/board'
import { prefetchWelcomeDismissal } from '@quorvex/features/onboarding'
import { fetchLeagues, prefetchReferenceData } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { tournamentsQuery } from '../tournaments/tournaments'

/** Prefetches everything that the board of popular contests shows, before its screen is mounted. */
export async function prefetchBoard(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    prefetchPopularBoard(queryClient),
    prefetchReferenceData(queryClient),
    prefetchFutures(queryClient),
    prefetchWelcomeDismissal(),
  ])
}

async function prefetchFutures(queryClient: QueryClient): Promise<void> {
  const leagues = await fetchLeagues(queryClient)
  await queryClient.prefetchQuery(tournamentsQuery(leagues.map(({ league_id }) => league_id)))
}
