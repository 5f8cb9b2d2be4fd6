/*
 * Renders the filters above the cards and, below them, the onboarding help and the top futures.
 * The league, view and query come from params, the date and team filter from schedule, and the
 * controls write back through their setters. Without a league it heads the popular board, which
 * has no view switch, date strip or team filter.
 */
import { DateStrip, TeamFilter, type useScheduleBrowser } from '@quorvex/exchange/schedule'
import { PRICES_ARE_CENTS, Primer } from '@quorvex/features/guidance'
import { FirstSteps, WelcomeStrip } from '@quorvex/features/onboarding'
import { ErrorBoundary } from '@quorvex/frame'
import { dayKey } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { PageHeader, SegmentedControl, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { LeagueFilter, POPULAR_SCOPE } from '../LeagueFilter'
import { BoardSearch } from './BoardSearch'
import { TopFutures } from './TopFutures'
import type { BoardView, useBoardParams } from './useBoardParams'

type BoardHeaderProps = {
  params: ReturnType<typeof useBoardParams>
  schedule: ReturnType<typeof useScheduleBrowser>
  /** Which view of a league is shown, and what the switch between its views offers. */
  views: { shown: BoardView; futuresCount: number; canSwitch: boolean; gamesLabel: string }
}

/** Shorter lists don't need a search. */
const MIN_GAMES_FOR_SEARCH = 12

/** Everything above the cards: the filters, help for new players, and the top futures. */
export function BoardHeader({ params, schedule, views }: BoardHeaderProps) {
  const { leagueId, setLeague, setView, query, setQuery } = params
  // Serves only to change the key of BoardSearch, which copies the query into its own state when
  // it mounts. If the current league is chosen again, leagueId stays the same, so without this
  // count the field would keep its old text.
  const [choiceCount, setChoiceCount] = useState(0)
  /** Choosing the current league again also resets its date and search. */
  const chooseLeague = (next: string | undefined) => {
    // The filter marks the popular board with POPULAR_SCOPE, while params mark it with an
    // undefined league.
    setLeague(next === POPULAR_SCOPE ? undefined : next)
    schedule.setDate(dayKey(serviceTime()))
    setChoiceCount(choiceCount + 1)
  }
  const showsGames = !leagueId || views.shown === 'games'
  // A query keeps the field on screen however few games there are, so that it can still be
  // cleared. With 11 games and no query there is no field; with 12 games, or with any query, there
  // is.
  const isSearchable = showsGames && (schedule.all.length >= MIN_GAMES_FOR_SEARCH || query !== '')
  // The help and the futures share an error boundary, so if one of them throws while rendering,
  // the filters above stay usable.
  return (
    <VStack gap="lg">
      <PageHeader
        style={{ paddingBottom: 0 }}
        filters={
          <>
            <LeagueFilter
              value={leagueId ?? POPULAR_SCOPE}
              onChange={chooseLeague}
              includeAll={false}
              includePopular
            />
            {leagueId && views.canSwitch && (
              <SegmentedControl
                testID="board-view-toggle"
                value={views.shown}
                onChange={setView}
                options={[
                  { value: 'games', label: views.gamesLabel },
                  { value: 'futures', label: 'Tournaments', count: views.futuresCount },
                ]}
              />
            )}
            {isSearchable && (
              <BoardSearch key={`${leagueId} ${choiceCount}`} query={query} onSearch={setQuery} />
            )}
            {leagueId && views.shown === 'games' && (
              <>
                <DateStrip days={schedule.days} value={schedule.date} onChange={schedule.setDate} />
                <TeamFilter
                  options={schedule.teamOptions}
                  value={schedule.teamFilter}
                  onChange={schedule.setTeamFilter}
                />
              </>
            )}
            {!leagueId && (
              <Text variant="caption" color="textSecondary">
                Where the liquidity is right now, across every league
              </Text>
            )}
          </>
        }
      />
      <ErrorBoundary>
        <WelcomeStrip />
        <Primer item={PRICES_ARE_CENTS} />
        <FirstSteps />
        {!leagueId && <TopFutures />}
      </ErrorBoundary>
    </VStack>
  )
}
