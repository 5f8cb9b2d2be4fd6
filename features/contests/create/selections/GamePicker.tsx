import type { BoardContest } from '@quorvex/api'
import { useMarketBoard } from '@quorvex/exchange/board'
import { DateStrip, TeamFilter, useScheduleBrowser } from '@quorvex/exchange/schedule'
import { ReadFailed } from '@quorvex/frame'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { EmptyState, Field, SegmentedControl, Spinner, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { BulkMarketBar } from './BulkMarketBar'
import type { Choosing } from './choosing'
import { type ContractDraft, kindOf, matchesQuery, offerableMarkets } from './contracts'
import { GameRow } from './GameRow'
import { PickRow } from './PickRow'
import { useTradedLines } from './useTradedLines'

type GamePickerProps = {
  leagueId?: string
  selected: ContractDraft[]
  /** Receives the whole new selection. */
  onChange: (selected: ContractDraft[]) => void
  mode?: 'pickem' | 'wager'
}

type View = 'games' | 'futures'

/** Chooses, among the games and futures of a league, what players of a contest may pick. */
export function GamePicker({ leagueId, selected, onChange, mode = 'pickem' }: GamePickerProps) {
  const definitions = useMarketDefsMap()
  const board = useMarketBoard(leagueId ? { league_id: leagueId } : undefined, { allPages: true })
  const [query, setQuery] = useState('')
  const [view, setView] = useState<View>('games')
  const [openRows, setOpenRows] = useState<string[]>([])
  const contests = board.data ?? []
  const futures = contests.filter(each => kindOf(each) === 'future')

  if (leagueId === undefined) {
    return (
      <Text variant="caption" color="textSecondary">
        Choose a league to see what's on.
      </Text>
    )
  }
  if (board.isLoading) return <Spinner />

  const chosen = new Set(selected.map(({ order_context_hash }) => order_context_hash))
  const choosing: Choosing = {
    chosen,
    getDef: id => definitions.get(id),
    onAdd: drafts =>
      onChange([...selected, ...drafts.filter(draft => !chosen.has(draft.order_context_hash))]),
    onRemove: keys =>
      onChange(selected.filter(({ order_context_hash }) => !keys.includes(order_context_hash))),
    showOdds: mode === 'wager',
  }
  const rows: OpenRows = {
    isOpen: row => openRows.includes(row),
    toggle: row =>
      setOpenRows(open =>
        open.includes(row) ? open.filter(other => other !== row) : [...open, row],
      ),
  }
  const shared = { query, choosing, rows }

  return (
    <VStack>
      <Field
        testID="picker-search"
        label="Search"
        placeholder="Team, fighter, or contest"
        value={query}
        onChangeText={setQuery}
        autoCorrect={false}
        autoCapitalize="none"
      />
      {futures.length > 0 && (
        <SegmentedControl<View>
          testID="picker-view-toggle"
          options={[
            { value: 'games', label: 'Games' },
            { value: 'futures', label: 'Futures', count: futures.length },
          ]}
          value={view}
          onChange={setView}
        />
      )}
      {view === 'futures' ? (
        <Futures futures={futures} {...shared} />
      ) : (
        <Games leagueId={leagueId} contests={contests} {...shared} />
      )}
    </VStack>
  )
}

type OpenRows = { isOpen: (row: string) => boolean; toggle: (row: string) => void }

type ListProps = { query: string; choosing: Choosing; rows: OpenRows }

function Futures({ futures, query, choosing, rows }: ListProps & { futures: BoardContest[] }) {
  if (futures.length === 0) {
    return (
      <EmptyState
        icon="search"
        title="No futures open"
        description="Nothing season-long is listed for this league yet."
      />
    )
  }
  return futures
    .filter(future => matchesQuery(future, query) && offerableMarkets(future).length > 0)
    .map(future => {
      const row = `${future.contest_type}:${future.contest_id}`
      return (
        <GameRow
          key={row}
          contest={future}
          expanded={rows.isOpen(row)}
          onToggle={() => rows.toggle(row)}
          choosing={choosing}
        />
      )
    })
}

type GamesProps = ListProps & { leagueId: string; contests: BoardContest[] }

function Games({ leagueId, contests, query, choosing, rows }: GamesProps) {
  const schedule = useScheduleBrowser(leagueId, { query })
  const { days, events, teamFilter } = schedule
  const byId = new Map(contests.map(contest => [String(contest.contest_id), contest]))
  const listed = events.flatMap(({ event_id }) => byId.get(String(event_id)) ?? [])
  const traded = useTradedLines(listed)
  const isFiltered = query !== '' || teamFilter.group !== undefined || teamFilter.rankedOnly

  return (
    <VStack>
      <DateStrip days={days} value={schedule.date} onChange={schedule.setDate} />
      <TeamFilter
        options={schedule.teamOptions}
        value={teamFilter}
        onChange={schedule.setTeamFilter}
      />
      {schedule.error ? (
        <ReadFailed message="The games didn’t load." onRetry={schedule.refetch} />
      ) : schedule.isLoading ? (
        <Spinner />
      ) : events.length === 0 ? (
        <EmptyState
          icon="search"
          title={isFiltered ? 'Nothing matches that' : 'Nothing on this day'}
          description={
            isFiltered
              ? 'Try clearing a filter, or pick another day.'
              : 'Pick another day from the strip above.'
          }
        />
      ) : (
        <>
          <BulkMarketBar
            contests={listed}
            traded={traded}
            choosing={choosing}
            gameCount={events.length}
          />
          {events.map(event => {
            const row = String(event.event_id)
            return (
              <PickRow
                key={row}
                event={event}
                boardContest={byId.get(row)}
                expanded={rows.isOpen(row)}
                onToggle={() => rows.toggle(row)}
                traded={traded.get(row)}
                choosing={choosing}
              />
            )
          })}
        </>
      )}
    </VStack>
  )
}
