/*
 * Combines the schedule, the board outline and the tournaments of one league into the sections
 * that a screen draws. The schedule's events go into the outline request, and the outline's
 * contests are then split into games and futures with the help of the market definitions.
 */
import { useBoardOutline } from '@quorvex/exchange/board'
import { useScheduleBrowser } from '@quorvex/exchange/schedule'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { useTournaments } from '../tournaments/tournaments'
import { futureItems, gameSections, tournamentSections } from './boardSections'
import type { useBoardParams } from './useBoardParams'

/**
 * Returns the board of a league: its games by day, its matches, and its tournaments. Loads nothing if no
 * league is selected.
 */
export function useLeagueBoard({
  leagueId,
  view,
  query,
  teamFilter,
  setTeamFilter,
}: ReturnType<typeof useBoardParams>) {
  const definitions = useMarketDefs()
  const definitionsById = useMarketDefsMap()
  const getDef = (marketId: string) => definitionsById.get(marketId)
  const schedule = useScheduleBrowser(leagueId, {
    query,
    teamFilter,
    onTeamFilterChange: setTeamFilter,
  })
  const board = useBoardOutline(
    leagueId ? { league_id: leagueId } : undefined,
    schedule.events.map(({ event_id }) => ({ contest_id: event_id, contest_type: 'team' })),
  )
  // An empty list disables this query. A disabled query with nothing cached counts as pending, so
  // `isLoading` stays true while no league is selected.
  const tournaments = useTournaments(leagueId ? [leagueId] : [])

  // Only the definitions tell a future from a tournament with matches.
  const isLoading =
    schedule.isLoading || [board, definitions, tournaments].some(({ isPending }) => isPending)
  const contests = board.data ?? []
  const games = [
    ...gameSections(schedule.events, schedule.now),
    ...tournamentSections(contests, getDef),
  ]
  const futures = futureItems(contests, tournaments.data ?? [], getDef)

  // Futures replace the games, whatever the URL asks for, once loading has ended and found nothing
  // else. `board.isSuccess` is needed because a failed outline is no longer pending, and its empty
  // contests don't prove that there are no matches.
  const hasOnlyFutures =
    !isLoading &&
    board.isSuccess &&
    schedule.days.length === 0 &&
    games.length === 0 &&
    futures.length > 0
  const shown = hasOnlyFutures ? 'futures' : view
  // One scheduled event is enough to keep the label "Games", even if there are matches too.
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
    anchorKeys: schedule.events.map(({ event_id }) => `team:${event_id}`),
    isLoading,
    missing: [
      ...(board.isLoadingError ? [{ name: 'prices', refetch: board.refetch }] : []),
      ...(tournaments.isLoadingError
        ? [{ name: 'tournaments', refetch: tournaments.refetch }]
        : []),
    ],
    error: schedule.error,
    refetch: schedule.refetch,
  }
}
