/*
 * Starts four independent loads for the board at once and resolves when all have finished, or
 * rejects with the first that fails.
 */
import { readPopularBoard } from '@quorvex/exchange/board'
import { readWelcomeAhead } from '@quorvex/features/onboarding'
import { readLeagues, readReferenceAhead } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { tournamentsQuery } from '../tournaments/tournaments'

/** Prefetches everything that the board of popular contests shows, before its screen is mounted. */
export async function readBoardAhead(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    readPopularBoard(queryClient),
    readReferenceAhead(queryClient),
    readFutures(queryClient),
    readWelcomeAhead(),
  ])
}

async function readFutures(queryClient: QueryClient): Promise<void> {
  // The tournaments query is keyed by league ids, so the leagues have to be there first.
  const leagues = await readLeagues(queryClient)
  await queryClient.prefetchQuery(tournamentsQuery(leagues.map(({ league_id }) => league_id)))
}
