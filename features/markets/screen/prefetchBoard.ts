/*
 * Starts four prefetches in parallel for the popular board. Inside prefetchFutures the order
 * matters: the leagues must arrive first, because the tournaments query is built from their ids.
 */
import { prefetchPopularBoard } from '@quorvex/exchange/board'
import { prefetchWelcomeDismissal } from '@quorvex/features/onboarding'
import { fetchLeagues, prefetchReferenceData } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { tournamentsQuery } from '../tournaments/tournaments'

/** Prefetches everything that the board of popular contests shows, before its screen is mounted. */
export async function prefetchBoard(queryClient: QueryClient): Promise<void> {
  // Rejects as soon as one part rejects, but the others keep running.
  await Promise.all([
    prefetchPopularBoard(queryClient),
    prefetchReferenceData(queryClient),
    prefetchFutures(queryClient),
    prefetchWelcomeDismissal(),
  ])
}

async function prefetchFutures(queryClient: QueryClient): Promise<void> {
  const leagueIds = (await fetchLeagues(queryClient)).map(({ league_id }) => league_id)
  if (leagueIds.length > 0) await queryClient.prefetchQuery(tournamentsQuery(leagueIds))
}
