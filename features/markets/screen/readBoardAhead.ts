import { readPopularBoard } from '@quorvex/exchange/board'
import { readWelcomeAhead } from '@quorvex/features/onboarding'
import { readLeagues, readReferenceAhead } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { tournamentsQuery } from '../tournaments/tournaments'

/** All that the popular board shows, before there is a screen to ask for it. */
export async function readBoardAhead(queryClient: QueryClient): Promise<void> {
  await Promise.all([
    readPopularBoard(queryClient),
    readReferenceAhead(queryClient),
    readFutures(queryClient),
    readWelcomeAhead(),
  ])
}

async function readFutures(queryClient: QueryClient): Promise<void> {
  const leagues = await readLeagues(queryClient)
  await queryClient.prefetchQuery(tournamentsQuery(leagues.map(({ league_id }) => league_id)))
}
