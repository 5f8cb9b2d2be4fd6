import type { Id, MarketType } from '@quorvex/api'
import { useEngagementLeaderboard } from '@quorvex/exchange/engagements'
import { ShowMore } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { EmptyState, Leaderboard, type LeaderboardEntry, Skeleton, VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { EntryHeader } from '../play/playProps'
import { entryHeader, standingsOf } from './standings'

/** Beside the contest there is room for so many at first. */
const COMPACT_ROWS = 8

type StandingsTabProps = {
  engagementKey: string
  marketType?: MarketType
  compact?: boolean
  /** Without it the rows can't be opened. */
  onEntry?: (playerId: Id, header: EntryHeader) => void
}

export function StandingsTab({
  engagementKey,
  marketType,
  compact = false,
  onEntry,
}: StandingsTabProps) {
  const page = useEngagementLeaderboard(engagementKey)
  const { rows = [], my_row: own } = page.data ?? {}
  const [isWhole, setIsWhole] = useState(!compact)
  const { identity } = usePlayerNames([...rows, own].map(row => row?.player_id))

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

  const standings = standingsOf(page.data, marketType, identity)
  const open = ({ id }: LeaderboardEntry) => {
    const row = [...rows, own].find(row => row && String(row.entry_id) === id)
    const entry = [...standings.rows, standings.myRow].find(entry => entry?.id === id)
    if (row?.player_id && entry) onEntry?.(row.player_id, entryHeader(entry, standings))
  }
  const isCut = !isWhole && rows.length > COMPACT_ROWS
  const showWhole = async () => setIsWhole(true)
  return (
    <VStack>
      <Leaderboard
        rows={isCut ? standings.rows.slice(0, COMPACT_ROWS) : standings.rows}
        myRow={standings.myRow}
        scoreLabel={standings.scoreLabel}
        secondaryLabel={compact ? undefined : standings.secondaryLabel}
        onPressRow={onEntry && open}
      />
      <ShowMore list={isCut ? { ...page, hasNextPage: true, fetchNextPage: showWhole } : page} />
    </VStack>
  )
}
