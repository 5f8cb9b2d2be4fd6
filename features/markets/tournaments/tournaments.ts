import { getTournamentsV2, type Id, type Tournament } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

/** One that is traded for its winner, not match by match. */
export function isFutureTournament(tournament: Tournament): boolean {
  const { tournament_type, futures_market_count = 0, match_count = 0 } = tournament
  return tournament_type === 'future' || (futures_market_count > 0 && match_count === 0)
}

export function useTournaments(leagueIds: Id[] = []) {
  const { ready } = useApi()
  // The same leagues in another order are the same question.
  const ids = [...new Set(leagueIds.map(String))]
    .filter(Boolean)
    .sort((one, other) => one.localeCompare(other))
  return useQuery({
    queryKey: ['tournaments', ids.join(',')],
    queryFn: () => getTournamentsV2(ids),
    select: answer => answer.tournaments ?? [],
    enabled: ready && ids.length > 0,
    staleTime: 60_000,
  })
}
