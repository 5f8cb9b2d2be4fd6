import { useBoardOutline, useStableOrder } from '@quorvex/exchange/board'
import { gameStatus, useScheduleBrowser } from '@quorvex/exchange/schedule'
import { useSideAnswer } from '@quorvex/frame'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { useTournaments } from '../tournaments/tournaments'
import { type BoardItem, futureItems, gameSections, tournamentSections } from './boardSections'
import type { useBoardParams } from './useBoardParams'

/** One league: its games day by day, its matches, and its tournaments. Idle without a league. */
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
    schedule.all
      .filter(event => !gameStatus(event).final)
      .map(({ event_id }) => ({ contest_id: event_id, contest_type: 'team' as const })),
  )
  const tournaments = useTournaments(leagueId ? [leagueId] : [])

  // The day's games are what the page is for. A read that failed has answered too: the rest is shown,
  // and what is missing is named.
  const arePricesPending = board.isPending || definitions.isPending
  const isDue = leagueId !== undefined && !schedule.isLoading
  const prices = useSideAnswer([board, definitions], isDue)
  const futureList = useSideAnswer(tournaments, isDue)
  const areAwaited = prices === 'awaited' || futureList === 'awaited'
  const areLate = prices === 'late' || futureList === 'late'

  // Without the definitions nobody can tell a future from a tournament with matches.
  const contests = arePricesPending ? [] : (board.data ?? [])
  const games = [
    ...gameSections(schedule.events, schedule.now),
    ...tournamentSections(contests, getDef),
  ]
  const futures = useInPlace(
    areAwaited
      ? []
      : futureItems(arePricesPending ? undefined : contests, tournaments.data ?? [], getDef),
  )

  const arePending = arePricesPending || tournaments.isPending
  const hasOnlyFutures =
    !schedule.isLoading &&
    !arePricesPending &&
    board.isSuccess &&
    schedule.days.length === 0 &&
    games.length === 0 &&
    futures.length > 0
  const shown = hasOnlyFutures ? 'futures' : view
  const hasMatches = contests.some(({ contest_type }) => contest_type === 'match')
  const listed = shown === 'futures' ? futures : games
  return {
    schedule,
    views: {
      shown,
      futuresCount: futures.length,
      // There from the start, as nearly every league has some: the dates below keep their place.
      canSwitch: !hasOnlyFutures && (arePending || areLate || futures.length > 0),
      gamesLabel: hasMatches && schedule.events.length === 0 ? 'Matches' : 'Games',
    },
    sections: shown === 'futures' ? [{ items: futures }] : games,
    isLoading: schedule.isLoading || areAwaited || (listed.length === 0 && arePending),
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

/** What comes late stands last. */
function useInPlace(items: BoardItem[]): BoardItem[] {
  const order = useStableOrder(items.map(({ id }) => id))
  return [...items].sort((one, other) => order.indexOf(one.id) - order.indexOf(other.id))
}
