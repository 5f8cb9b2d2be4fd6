/*
 * Turns a league's schedule and market board into lists from which games and futures are picked.
 * Board contests are narrowed to those still pickable, then split into futures and matches, while
 * scheduled games are joined to the board by id. The parent owns the selection: each press goes
 * through the picker object and reaches onChange as a full new list. The search text, the view and
 * the opened rows are local state, shared by both views so that they survive a switch between
 * them.
 */
import type { BoardContest } from '@quorvex/api'
import { useMarketBoard } from '@quorvex/exchange/board'
import {
  applyGameSearch,
  DateStrip,
  scheduleGroup,
  TeamFilter,
  type useScheduleBrowser,
} from '@quorvex/exchange/schedule'
import { LoadingErrorCard } from '@quorvex/frame'
import { useNow } from '@quorvex/frame/dates'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { EmptyState, Field, SegmentedControl, Spinner, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { BulkMarketBar } from './BulkMarketBar'
import { GameRow } from './GameRow'
import { PickRow } from './PickRow'
import type { PickerState } from './pickerState'
import {
  type ContestSelection,
  isPickable,
  kindOf,
  matchesQuery,
  offerableMarkets,
  type PlayMode,
} from './selections'
import { useTradedLines } from './useTradedLines'

type GamePickerProps = {
  leagueId?: string
  schedule: ReturnType<typeof useScheduleBrowser>
  selected: ContestSelection[]
  /** Called with the complete new selection. */
  onChange: (selected: ContestSelection[]) => void
  /**
   * Decides which contests are still pickable, and whether odds are shown: they appear only for
   * 'wager'.
   */
  mode: PlayMode
}

type View = 'games' | 'futures'

/** Lets the organiser choose, from a league's games and futures, what players can pick. */
export function GamePicker({ leagueId, schedule, selected, onChange, mode }: GamePickerProps) {
  const definitions = useMarketDefsMap()
  const board = useMarketBoard(leagueId ? { league_id: leagueId } : undefined, { allPages: true })
  const [query, setQuery] = useState('')
  const [view, setView] = useState<View>('games')
  const [openRows, setOpenRows] = useState<string[]>([])
  const contests = board.data ?? []
  // The start times are passed in along with the request for the time, since the filter below
  // depends on which contests have started.
  const now = useNow(contests.map(({ scheduled_datetime }) => scheduled_datetime))
  const open = contests.filter(contest => isPickable(contest, mode, now))
  const futures = open.filter(contest => kindOf(contest) === 'future')
  const matches = open.filter(contest => kindOf(contest) === 'fight')
  const isLoaded = !schedule.isLoading && !schedule.error
  // True when the loaded schedule has no days, no match is open and at least one future is. The
  // futures then appear without a toggle. While the schedule loads or after it fails this stays
  // false, so the games view can show its spinner or its retry card.
  const hasOnlyFutures =
    isLoaded && schedule.days.length + matches.length === 0 && futures.length > 0

  // The early returns come after the hooks, because React needs the same hooks in the same order
  // on every render.
  if (leagueId === undefined) {
    return (
      <Text variant="caption" color="textSecondary">
        Choose a league to see what's on.
      </Text>
    )
  }
  if (board.isLoading) return <Spinner />

  // Indexed by order_context_hash, the key that identifies a selection when adding, removing and
  // counting.
  const chosen = new Map(selected.map(selection => [selection.order_context_hash, selection]))
  const picker: PickerState = {
    chosen,
    getDef: id => definitions.get(id),
    // Selections already chosen are skipped, so adding a whole market after one of its outcomes
    // keeps that outcome in place and doesn't repeat it.
    onAdd: selections =>
      onChange([
        ...selected,
        ...selections.filter(selection => !chosen.has(selection.order_context_hash)),
      ]),
    onRemove: keys =>
      onChange(selected.filter(({ order_context_hash }) => !keys.includes(order_context_hash))),
    showOdds: mode === 'wager',
  }
  // Several rows can be open at once; toggling one leaves the others as they are.
  const rows: OpenRows = {
    isOpen: row => openRows.includes(row),
    toggle: row =>
      setOpenRows(open =>
        open.includes(row) ? open.filter(other => other !== row) : [...open, row],
      ),
  }
  const shared = { query, picker, rows }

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
      {futures.length > 0 && !hasOnlyFutures && (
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
      {view === 'futures' || hasOnlyFutures ? (
        <Futures futures={futures} {...shared} />
      ) : (
        <Games schedule={schedule} contests={contests} matches={matches} now={now} {...shared} />
      )}
    </VStack>
  )
}

type OpenRows = { isOpen: (row: string) => boolean; toggle: (row: string) => void }

type ListProps = { query: string; picker: PickerState; rows: OpenRows }

function Futures({ futures, query, picker, rows }: ListProps & { futures: BoardContest[] }) {
  if (futures.length === 0) {
    return (
      <EmptyState
        icon="search"
        title="No futures open"
        description="Nothing season-long is listed for this league yet."
      />
    )
  }
  const found = futures.filter(future => matchesQuery(future, query))
  return <GameRows contests={found} picker={picker} rows={rows} />
}

type GameRowsProps = Omit<ListProps, 'query'> & { contests: BoardContest[] }

/**
 * Used for futures and for matches. Contests without an offerable market get no row.
 */
function GameRows({ contests, picker, rows }: GameRowsProps) {
  return contests
    .filter(contest => offerableMarkets(contest).length > 0)
    .map(contest => {
      // The type prefix keeps these keys apart from those of scheduled games, which use the bare
      // event id in the same list of open rows.
      const row = `${contest.contest_type}:${contest.contest_id}`
      return (
        <GameRow
          key={row}
          contest={contest}
          expanded={rows.isOpen(row)}
          onToggle={() => rows.toggle(row)}
          picker={picker}
        />
      )
    })
}

type GamesProps = ListProps & {
  schedule: GamePickerProps['schedule']
  contests: BoardContest[]
  /**
   * Matches that are on the board but not in the schedule. They are listed below the games, whatever day is
   * selected.
   */
  matches: BoardContest[]
  now: number
}

function Games({ schedule, contests, matches, now, query, picker, rows }: GamesProps) {
  const { days, teamFilter } = schedule
  const events = applyGameSearch(schedule.events, query)
  // Ids are turned into strings on both sides, because a Map doesn't treat 7 and '7' as the same
  // key.
  const byId = new Map(contests.map(contest => [String(contest.contest_id), contest]))
  const found = matches.filter(match => matchesQuery(match, query))
  // Scheduled games that aren't on the board drop out here but still count in gameCount. With 8
  // games, 6 of them on the board, and 1 match, this holds 7 while gameCount is 9.
  const listed = [...events.flatMap(({ event_id }) => byId.get(String(event_id)) ?? []), ...found]
  // Only for games that haven't started. During a game the lines follow the score, so
  // earlier trades say nothing about them.
  const ahead = events.filter(event => scheduleGroup(event, now) === 'upcoming')
  const traded = useTradedLines(ahead.flatMap(({ event_id }) => byId.get(String(event_id)) ?? []))
  // Any of these can hide games that do exist, so an empty list then gets the advice to clear a
  // filter.
  const isFiltered = query !== '' || teamFilter.group !== undefined || teamFilter.rankedOnly
  const gameCount = events.length + found.length

  return (
    <VStack>
      <DateStrip days={days} value={schedule.date} onChange={schedule.setDate} />
      <TeamFilter
        options={schedule.teamOptions}
        value={teamFilter}
        onChange={schedule.setTeamFilter}
      />
      {schedule.error ? (
        <LoadingErrorCard message="The games didn’t load." onRetry={schedule.refetch} />
      ) : schedule.isLoading ? (
        <Spinner />
      ) : gameCount === 0 ? (
        <EmptyState icon="search" {...whyEmpty(isFiltered, days.length > 1)} />
      ) : (
        <>
          <BulkMarketBar contests={listed} traded={traded} picker={picker} gameCount={gameCount} />
          {events.map(event => {
            // One string serves as the React key, the open-row key and the lookup key for both the
            // board contest and its traded lines.
            const row = String(event.event_id)
            return (
              <PickRow
                key={row}
                event={event}
                boardContest={byId.get(row)}
                expanded={rows.isOpen(row)}
                onToggle={() => rows.toggle(row)}
                traded={traded.get(row)}
                picker={picker}
              />
            )
          })}
          <GameRows contests={found} picker={picker} rows={rows} />
        </>
      )}
    </VStack>
  )
}

/**
 * A filter is named first, since it may be the only reason that nothing shows. Another day is
 * suggested only if the strip has more than one.
 */
function whyEmpty(isFiltered: boolean, hasOtherDays: boolean) {
  if (isFiltered) {
    return {
      title: 'Nothing matches that',
      description: `Try clearing a filter${hasOtherDays ? ', or pick another day' : ''}.`,
    }
  }
  return hasOtherDays
    ? { title: 'Nothing on this day', description: 'Pick another day from the strip above.' }
    : { title: 'No games open', description: 'Nothing is listed for this league yet.' }
}
