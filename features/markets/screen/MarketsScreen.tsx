import { useAfterInteractions } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { EmptyState } from '@quorvex/ui'
import { BoardContests } from './BoardContests'
import { BoardHeader } from './BoardHeader'
import { BoardList } from './BoardList'
import { BoardSkeleton } from './BoardSkeleton'
import { useBoardParams } from './useBoardParams'
import { useLeagueBoard } from './useLeagueBoard'
import { usePopularContests } from './usePopularContests'
import { useSteady } from './useSteady'

/** The board: what can be traded, most of all or league by league. */
export function MarketsScreen() {
  const params = useBoardParams()
  const popular = usePopularContests(!params.leagueId, params.query)
  const league = useLeagueBoard(params)
  const { contests, pending, sections, isLoading, error, refetch } = params.leagueId
    ? league
    : popular

  // Prices change all the time, what is listed does not.
  const listed = useSteady(sections)
  const views = useSteady(league.views)
  const isAtRest = useAfterInteractions()
  const isReady = isAtRest && !isLoading

  return (
    <BoardContests contests={contests} pending={pending}>
      <BoardList
        header={<BoardHeader params={params} schedule={league.schedule} views={views} />}
        sections={isReady && !error ? listed : []}
        placeholder={<BoardPlaceholder isLoading={!isReady} error={error} onRetry={refetch} />}
        onRefresh={refetch}
      />
    </BoardContests>
  )
}

type BoardPlaceholderProps = {
  isLoading: boolean
  error: Error | null
  onRetry: () => Promise<unknown>
}

function BoardPlaceholder({ isLoading, error, onRetry }: BoardPlaceholderProps) {
  if (isLoading) return <BoardSkeleton />
  if (error) {
    return (
      <EmptyState
        tone="error"
        title="Couldn't load the schedule"
        description={errorMessage(error, 'Something went wrong on our end.')}
        actionLabel="Try again"
        onAction={onRetry}
      />
    )
  }
  return (
    <EmptyState
      icon="calendar"
      title="Nothing to trade here yet"
      description="Pick another date above, or switch leagues to find something to trade."
    />
  )
}
