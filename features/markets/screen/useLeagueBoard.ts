import { useBoardOutline } from '@quorvex/features/trading'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useMinute } from '../schedule/useMinute'
import { useScheduleBrowser } from '../schedule/useScheduleBrowser'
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

  // A read that failed has answered too: what it would bring stays away, the rest is shown.
  const isLoading = schedule.isLoading || board.isPending || tournaments.isPending
  const hasOnlyFutures =
    !isLoading && schedule.days.length === 0 && games.length === 0 && futures.length > 0
  const shown = hasOnlyFutures ? 'futures' : view
  const hasMatches = contests.some(({ contest_type }) => contest_type === 'match')
  return {
    schedule,
    views: {
      shown,
      futuresCount: futures.length,
      canSwitch: !hasOnlyFutures && futures.length > 0,
      gamesLabel: hasMatches && schedule.events.length === 0 ? 'Matches' : 'Games',
    },
    sections: shown === 'futures' ? [{ items: futures }] : games,
    isLoading,
    error: schedule.error,
    refetch: schedule.refetch,
  }
}
