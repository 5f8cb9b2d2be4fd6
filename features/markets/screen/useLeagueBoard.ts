import { useBoardOutline } from '@quorvex/exchange/board'
import { useScheduleBrowser } from '@quorvex/exchange/schedule'
import { useMinute } from '@quorvex/frame/dates'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useTournaments } from '../tournaments/tournaments'
import { futureItems, gameSections, tournamentSections } from './boardSections'
import type { useBoardParams } from './useBoardParams'

/** One league: its games day by day, its matches, and its tournaments. Idle without a league. */
export function useLeagueBoard({
  leagueId,
  view,
  query,
  teamFilter,
  setTeamFilter,
}: ReturnType<typeof useBoardParams>) {
  const now = useMinute()
  const definitions = useMarketDefsMap()
  const getDef = (marketId: string) => definitions.get(marketId)
  const schedule = useScheduleBrowser(leagueId, {
    query,
    teamFilter,
    onTeamFilterChange: setTeamFilter,
  })
  const board = useBoardOutline(leagueId ? { league_id: leagueId } : undefined)
  const tournaments = useTournaments(leagueId ? [leagueId] : [])

  const contests = board.data ?? []
  const games = [...gameSections(schedule.events, now), ...tournamentSections(contests, getDef)]
  const futures = futureItems(contests, tournaments.data ?? [], getDef)

  // A read that failed has answered too: the rest is shown, and what is missing is named.
  const areFuturesPending = board.isPending || tournaments.isPending
  const isLoading = schedule.isLoading || areFuturesPending
  const hasOnlyFutures =
    !isLoading &&
    board.isSuccess &&
    schedule.days.length === 0 &&
    games.length === 0 &&
    futures.length > 0
  const shown = hasOnlyFutures ? 'futures' : view
  const hasMatches = contests.some(({ contest_type }) => contest_type === 'match')
  return {
    schedule,
    views: {
      shown,
      futuresCount: futures.length,
      // There from the start, as nearly every league has some: the dates below keep their place.
      canSwitch: !hasOnlyFutures && (areFuturesPending || futures.length > 0),
      gamesLabel: hasMatches && schedule.events.length === 0 ? 'Matches' : 'Games',
    },
    sections: shown === 'futures' ? [{ items: futures }] : games,
    isLoading,
    missing: [
      ...(board.isLoadingError ? [{ what: 'prices', refetch: board.refetch }] : []),
      ...(tournaments.isLoadingError
        ? [{ what: 'tournaments', refetch: tournaments.refetch }]
        : []),
    ],
    error: schedule.error,
    refetch: schedule.refetch,
  }
}
