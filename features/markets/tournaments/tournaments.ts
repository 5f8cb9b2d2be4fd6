import { getTournamentsV2, type Id, type Tournament } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { queryOptions, useQuery } from '@tanstack/react-query'

/** Whether players trade the winner of the tournament rather than its single matches. */
export function isFutureTournament(tournament: Tournament): boolean {
  const { tournament_type, futures_market_count = 0, match_count = 0 } = tournament
  return tournament_type === 'future' || (futures_market_count > 0 && match_count === 0)
}

export function useTournaments(leagueIds: Id[] = []) {
  const { ready } = useApi()
  return useQuery({
    ...tournamentsQuery(leagueIds),
    select: answer => answer.tournaments ?? [],
    enabled: ready && leagueIds.length > 0,
  })
}

export function tournamentsQuery(leagueIds: Id[]) {
  // Sorted, so that the same leagues in another order share a cache entry.
  const ids = [...new Set(leagueIds.map(String))].sort((one, other) => (one < other ? -1 : 1))
  return queryOptions({
    queryKey: ['tournaments', ids.join(',')],
    queryFn: () => getTournamentsV2(ids),
    staleTime: 60_000,
  })
}
