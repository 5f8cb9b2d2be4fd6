import { POPULAR_BOARD } from '@quorvex/exchange/board'
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { EmptyState, VStack } from '@quorvex/ui'
import type { ComponentType } from 'react'
import { BoardScopeContext } from '../cards/boardPrices'
import { NetworkSummaryProvider } from '../cards/networkSummary'
import { BoardHeader } from './BoardHeader'
import { BoardList, type CardsProps } from './BoardList'
import { BoardSkeleton } from './BoardSkeleton'
import type { BoardSection } from './boardSections'
import { MissingParts } from './MissingParts'
import { useBoardParams } from './useBoardParams'
import { useLeagueBoard } from './useLeagueBoard'
import { usePopularGames } from './usePopularGames'

/** One stable array: a new one in every render would re-render the list whenever any other query finishes. */
const NO_SECTIONS: BoardSection[] = []

/** The board: the most traded contests, or those of a single league. */
export function Board({ Cards }: { Cards: ComponentType<CardsProps> }) {
  const { playerId } = useApi()
  const params = useBoardParams()
  const { leagueId } = params
  const popular = usePopularGames(!leagueId, params.query)
  const league = useLeagueBoard(params)
  const { sections, anchorKeys, missing, isLoading, error, refetch } = leagueId ? league : popular

  return (
    <BoardScopeContext value={leagueId ? { league_id: leagueId } : POPULAR_BOARD}>
      <NetworkSummaryProvider anchorKeys={anchorKeys}>
        <BoardList
          // Remount the list for another player. If it were emptied while covered and scrolled down, it would
          // stay blank from then on.
          key={playerId}
          Cards={Cards}
          header={
            <VStack>
              <BoardHeader params={params} schedule={league.schedule} views={league.views} />
              {!error && <MissingParts parts={missing} />}
            </VStack>
          }
          sections={isLoading || error ? NO_SECTIONS : sections}
          placeholder={
            <BoardPlaceholder
              isLoading={isLoading}
              error={error}
              isComplete={missing.length === 0}
              onRetry={refetch}
            />
          }
          onRefresh={refetch}
        />
      </NetworkSummaryProvider>
    </BoardScopeContext>
  )
}

type BoardPlaceholderProps = {
  isLoading: boolean
  error: Error | null
  /** All parts of the board have loaded, so an empty list means that there is nothing to trade. */
  isComplete: boolean
  onRetry: () => Promise<unknown>
}

function BoardPlaceholder({ isLoading, error, isComplete, onRetry }: BoardPlaceholderProps) {
  if (isLoading) return <BoardSkeleton />
  if (error) {
    return (
      <EmptyState
        title="Couldn't load the schedule"
        description={errorMessage(error, 'Something went wrong on our end.')}
        onRetry={onRetry}
      />
    )
  }
  if (!isComplete) return null
  return (
    <EmptyState
      icon="calendar"
      title="Nothing to trade here yet"
      description="Pick another date above, or switch leagues to find something to trade."
    />
  )
}
