/*
 * Shows a contest's leaderboard, or an error, skeleton or empty message in its place.
 * `useStandings` supplies the formatted rows and the lookups that turn a pressed row into a player
 * and header for `onEntry`. In compact mode, the first press on `ShowMore` reveals rows already
 * loaded; later ones use the real page.
 */
import type { Id, MarketType } from '@quorvex/api'
import { ShowMore } from '@quorvex/frame'
import { EmptyState, Leaderboard, type LeaderboardEntry, Skeleton, VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { EntryHeader } from '../play/playProps'
import { useStandings } from './useStandings'

/** Number of rows shown at first in the narrow column beside the contest. */
const COMPACT_ROWS = 8

type StandingsTabProps = {
  engagementKey: string
  marketType?: MarketType
  compact?: boolean
  /** When omitted, the rows can't be pressed. */
  onEntry?: (playerId: Id, header: EntryHeader) => void
}

export function StandingsTab({
  engagementKey,
  marketType,
  compact = false,
  onEntry,
}: StandingsTabProps) {
  const { page, standings, headerOf, entrantOf } = useStandings(engagementKey, marketType)
  const { rows } = standings
  const [isExpanded, setIsExpanded] = useState(!compact)

  // These checks come before the one for empty rows, because a page without data also gives no
  // rows and would show "No entries yet".
  if (page.isLoadingError) {
    return <EmptyState title="Couldn't load the standings" onRetry={page.refetch} />
  }
  if (page.isPending) return <Skeleton.List count={compact ? 4 : 5} height={52} />
  if (rows.length === 0) {
    return (
      <EmptyState
        icon="chart-column"
        title="No entries yet"
        description={compact ? undefined : 'Standings appear once players join.'}
      />
    )
  }

  // A row whose entry has no player ID yields no header, so pressing it does nothing.
  const openEntry = ({ id }: LeaderboardEntry) => {
    const playerId = entrantOf(id)
    const header = playerId && headerOf(playerId)
    if (header) onEntry?.(playerId, header)
  }
  // With 9 rows, 8 are shown; with exactly 8, nothing is collapsed.
  const isCollapsed = !isExpanded && rows.length > COMPACT_ROWS
  const expand = async () => setIsExpanded(true)
  return (
    <VStack>
      <Leaderboard
        rows={isCollapsed ? rows.slice(0, COMPACT_ROWS) : rows}
        myRow={standings.myRow}
        scoreLabel={standings.scoreLabel}
        secondaryLabel={compact ? undefined : standings.secondaryLabel}
        onPressRow={onEntry && openEntry}
      />
      <ShowMore list={isCollapsed ? { ...page, hasNextPage: true, fetchNextPage: expand } : page} />
    </VStack>
  )
}
