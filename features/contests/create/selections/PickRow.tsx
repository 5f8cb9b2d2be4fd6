import type { BoardContest, SportsEvent, TradedLine } from '@quorvex/api'
import { useMarketBoard } from '@quorvex/exchange/board'
import { ReadFailed } from '@quorvex/frame'
import { Spinner } from '@quorvex/ui'
import { useState } from 'react'
import { type Choosing, chosenAmong } from './choosing'
import { MarketPicker } from './MarketPicker'
import { PickCard } from './PickCard'
import { offeredMarkets } from './selections'

type PickRowProps = {
  event: SportsEvent
  /** The game on the league's board. Missing if the board lacks the game or hasn't loaded. */
  boardContest?: BoardContest
  expanded: boolean
  onToggle: () => void
  traded?: TradedLine[]
  choosing: Choosing
}

/** A game from the schedule that expands to show its markets. */
export function PickRow(props: PickRowProps) {
  const { event, boardContest, expanded, onToggle, traded, choosing } = props
  const [wasOpened, setWasOpened] = useState(expanded)
  if (expanded && !wasOpened) setWasOpened(true)
  // The league's board may lack the game or have failed to load, so fetch the game's own board.
  const asksItself = wasOpened && !boardContest
  const own = useMarketBoard(
    asksItself ? { contest_id: String(event.event_id), contest_type: 'team' } : undefined,
  )
  const contest = boardContest ?? (asksItself ? own.data?.[0] : undefined)
  const markets = contest && offeredMarkets(contest, choosing.getDef, traded, choosing.chosen)
  const selections = markets?.flatMap(market => market.selections) ?? []
  const hasNone = markets ? markets.length === 0 : asksItself && own.isSuccess

  return (
    <PickCard
      event={event}
      marketCount={markets?.length}
      pickedCount={chosenAmong(selections, choosing)}
      expanded={expanded}
      onToggle={onToggle}
      disabled={hasNone}
      loading={asksItself && own.isLoading}
    >
      {markets ? (
        <MarketPicker markets={markets} traded={traded} choosing={choosing} />
      ) : own.isLoadingError ? (
        <ReadFailed message="This game’s markets didn’t load." onRetry={own.refetch} />
      ) : (
        <Spinner />
      )}
    </PickCard>
  )
}
