/*
 * Lays out the page of one contest: discussion, header, search, matches, markets and related
 * contests. The search text is normalized once, and the same query filters both the market
 * sections and the matches. A pressed price goes through one handler into the slip, and a slip
 * with selections can in turn make the page fall back from two columns to one.
 */
import type { BoardContest, ContestType } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { normalizeForSearch } from '@quorvex/exchange/schedule'
import { useSlip } from '@quorvex/exchange/slip'
import { ContestsOnGame } from '@quorvex/features/contests'
import { NetworkStrip, ThreadPreview } from '@quorvex/features/social'
import { ErrorBoundary, SearchField, ShellSlot } from '@quorvex/frame'
import {
  EmptyState,
  Grid,
  layout,
  SectionHeader,
  spacing,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { Stack } from 'expo-router'
import { useDeferredValue, useState } from 'react'
import { View, type ViewStyle } from 'react-native'
import { MatchCard } from '../cards/MatchCard'
import { useSelectCell } from '../cards/selection'
import { ClosedBanner } from './ClosedBanner'
import { FieldHeader } from './header/FieldHeader'
import { TeamHeader } from './header/TeamHeader'
import { MarketSections } from './MarketSections'
import { MarketsLink } from './MarketsLink'
import { OpenMarketsCard } from './OpenMarketsCard'
import { teamChips } from './teamChips'
import type { useGame } from './useGame'
import { matchesIn, visibleSections } from './visibleSections'

type GamePageProps = Pick<
  ReturnType<typeof useGame>,
  'contests' | 'event' | 'status' | 'getDef'
> & {
  /**
   * Required here, unlike in the result of useGame, because GameDetail renders the page only once
   * there is a contest.
   */
  contest: BoardContest
  /** The type in the page's URL. */
  contestType: ContestType
}

/**
 * Used both to style the side column and to calculate whether it fits, so the two can't drift
 * apart.
 */
const SIDE_WIDTH = 320
/** In a narrower main column, the markets would be too cramped. */
const MIN_MAIN_WIDTH = 520

const TWO_COLUMNS: Record<'page' | 'main' | 'side', ViewStyle> = {
  page: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.xl },
  main: { flex: 1 },
  side: { width: SIDE_WIDTH },
}
/**
 * Has the same keys as the two-column styles, so a change of layout swaps styles and leaves the
 * tree of views as it is.
 */
const ONE_COLUMN: typeof TWO_COLUMNS = { page: { gap: spacing.xl }, main: {}, side: {} }

export function GamePage({ contest, contests, contestType, event, status, getDef }: GamePageProps) {
  const { isDesktop } = useBreakpoint()
  const hasSideColumn = useHasSideColumn()
  const { closed } = status
  const [search, setSearch] = useState('')
  const query = normalizeForSearch(search.trim())
  const sections = visibleSections(contest, query, getDef)
  // The page's own contest is left out by identity and not by id. This relies on it being the same
  // object as in the list, since a copy would be listed among its own matches.
  const matches = matchesIn(
    contests.filter(other => other !== contest),
    query,
  )

  // The handler depends on these texts and not on the whole contest, which changes with every price. So it
  // stays the same, and only the markets with a new price re-render.
  const { title: contestTitle = '', scheduled_datetime: scheduledAt, participants = [] } = contest
  const selectCell = useSelectCell()
  const select = (cell: BoardCell, marketDescription: string) => {
    // Once the contest is closed, a press leaves the slip unchanged.
    if (!closed) selectCell(cell, { marketDescription, contestTitle, scheduledAt })
  }

  const contestId = String(contest.contest_id)
  // The key combines the type in the URL with the id, so contest 7 of type team gets "team:7".
  // Both social components receive the same anchor and so refer to the same contest.
  const anchor = { anchorType: 'contest', anchorKey: `${contestType}:${contestId}` } as const
  // Has its own error boundary, so a failure here leaves the markets usable.
  const relatedContests = (
    <ErrorBoundary>
      <ContestsOnGame gameType={contestType} gameId={contestId} />
    </ErrorBoundary>
  )
  const styles = hasSideColumn ? TWO_COLUMNS : ONE_COLUMN
  // The place of the related contests depends on isDesktop and not on the number of columns. On a
  // desktop they stay in the side view even when it moves below the main one, so opening a ticket
  // doesn't mount them again.
  return (
    <View style={styles.page}>
      <Stack.Screen options={{ title: contestTitle }} />
      <VStack gap="lg" style={styles.main}>
        <ErrorBoundary>
          <NetworkStrip {...anchor} />
          <ThreadPreview
            {...anchor}
            title="Discussion"
            placeholder="What do you make of this one?"
          />
        </ErrorBoundary>
        <ShellSlot shell="desktop">
          <MarketsLink />
        </ShellSlot>
        {contest.contest_type === 'tournament' ? (
          <FieldHeader contest={contest} />
        ) : (
          <TeamHeader contest={contest} event={event} status={status} />
        )}
        <OpenMarketsCard contest={contest} closed={closed} />
        {closed && <ClosedBanner />}
        <SearchField label="Search markets and players" value={search} onChange={setSearch} />
        <Matches matches={matches} />
        <MarketSections
          sections={sections}
          contest={{ contest_id: contestId, contest_type: contestType }}
          participants={participants}
          teams={teamChips(participants)}
          closed={closed}
          isSearching={query !== ''}
          onSelect={select}
        />
        {sections.length === 0 && (
          <NothingToShow
            search={search.trim()}
            hasMatches={matches.length > 0}
            onClear={() => setSearch('')}
          />
        )}
        {!isDesktop && relatedContests}
      </VStack>
      {isDesktop && <View style={styles.side}>{relatedContests}</View>}
    </View>
  )
}

/** Whether there is space for a side column. An open order ticket reduces the width of the page. */
function useHasSideColumn(): boolean {
  const { isDesktopFull, width, gutter } = useBreakpoint()
  // Deferred, so that a tap on a price opens the ticket before the page changes its layout.
  const hasTicket = useDeferredValue(useSlip(({ selections }) => selections.length > 0))
  // Only a full desktop layout with an open ticket needs the calculation. Where isDesktop is
  // false, the side view isn't rendered, so the main column takes the whole row despite the
  // two-column styles.
  if (!isDesktopFull || !hasTicket) return true
  const left = width - layout.sidebar - layout.slipPanel
  // The content has a maximum width, so on a very wide window the ticket may take nothing from it.
  // The gutter is subtracted for both sides.
  const availableWidth = Math.min(layout.contentWide, left) - 2 * gutter
  // The side column and the narrowest main column need 320 + 520 = 840, plus the gap between them.
  // At exactly that width, both columns still fit.
  return availableWidth - SIDE_WIDTH - spacing.xl >= MIN_MAIN_WIDTH
}

/**
 * Takes no space without matches, as on a contest that is the only one in its list.
 */
function Matches({ matches }: { matches: BoardContest[] }) {
  if (matches.length === 0) return null
  return (
    <VStack gap="sm" style={{ marginTop: spacing.sm }}>
      <SectionHeader title={matches.length === 1 ? 'Match' : `${matches.length} matches`} />
      <Grid maxColumns={2} gap="md">
        {matches.map(match => (
          <MatchCard key={match.contest_id} contest={match} />
        ))}
      </Grid>
    </VStack>
  )
}

type NothingToShowProps = { search: string; hasMatches: boolean; onClear: () => void }

/**
 * Rendered only when no market section is left to show.
 */
function NothingToShow({ search, hasMatches, onClear }: NothingToShowProps) {
  // This is the trimmed text as the player typed it, not the normalized query, so the message
  // quotes it in their own spelling.
  if (search) {
    return (
      <EmptyState
        tone="notFound"
        title={`Nothing matches "${search}"`}
        description="Try a player's name, a team, or a market like Hits or Strikeouts."
        actionLabel="Clear search"
        onAction={onClear}
      />
    )
  }
  // Without a search, the matches listed above are enough content, even if the contest has no
  // markets of its own.
  if (hasMatches) return null
  return (
    <EmptyState
      icon="clock"
      title="Nothing open to trade yet"
      description="Markets for this tournament haven't opened. They'll appear here when they do."
    />
  )
}
