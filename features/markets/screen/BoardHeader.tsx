import { layout, PageHeader, SegmentedControl, Text, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import { LeagueFilter, POPULAR_SCOPE } from '../LeagueFilter'
import { DateStrip } from '../schedule/DateStrip'
import { TeamFilter } from '../schedule/TeamFilter'
import type { useScheduleBrowser } from '../schedule/useScheduleBrowser'
import { FirstSteps, PricesPrimer, WelcomeStrip } from '../slots'
import { BoardSearch } from './BoardSearch'
import { TopFutures } from './TopFutures'
import type { BoardView, useBoardParams } from './useBoardParams'

type BoardHeaderProps = {
  params: ReturnType<typeof useBoardParams>
  schedule: ReturnType<typeof useScheduleBrowser>
  /** What a league shows, and what else it could. */
  views: { shown: BoardView; futuresCount: number; canSwitch: boolean; gamesLabel: string }
}

/** From so many games on, finding one takes a search. */
const SEARCH_FROM = 12

/** Everything above the cards: the filters, what helps newcomers, and the top futures. */
export function BoardHeader({ params, schedule, views }: BoardHeaderProps) {
  const { leagueId, setLeague, setView, query, setQuery } = params
  const showsGames = !leagueId || views.shown === 'games'
  return (
    <VStack gap="lg">
      <PageHeader
        style={{ paddingBottom: 0 }}
        filters={
          <>
            <LeagueFilter
              value={leagueId ?? POPULAR_SCOPE}
              onChange={next => setLeague(next === POPULAR_SCOPE ? undefined : next)}
              includeAll={false}
              includePopular
            />
            {leagueId && views.canSwitch && (
              <SegmentedControl
                testID="board-view-toggle"
                style={{ maxWidth: layout.contentNarrow }}
                value={views.shown}
                onChange={setView}
                options={[
                  { value: 'games', label: views.gamesLabel },
                  { value: 'futures', label: 'Tournaments', count: views.futuresCount },
                ]}
              />
            )}
            {showsGames && (schedule.all.length >= SEARCH_FROM || query !== '') && (
              // Another league starts with an empty search.
              <View key={leagueId} style={{ maxWidth: layout.contentNarrow }}>
                <BoardSearch query={query} onSearch={setQuery} />
              </View>
            )}
            {leagueId && showsGames && (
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
      <WelcomeStrip />
      <PricesPrimer />
      <FirstSteps />
      {!leagueId && <TopFutures />}
    </VStack>
  )
}
