import type { BoardContest, SportsEvent, TradedLine } from '@quorvex/api'
import { useMarketBoard } from '@quorvex/exchange/board'
import { LoadingErrorCard } from '@quorvex/frame'
import { Spinner } from '@quorvex/ui'
import { useState } from 'react'
import { MarketPicker } from './MarketPicker'
import { PickCard } from './PickCard'
import { countSelected, type PickerState } from './pickerState'
import { marketsWithSelections } from './selections'

type PickRowProps = {
  event: SportsEvent
  /** The game on the league's board. Missing if the board lacks the game or hasn't loaded. */
  boardContest?: BoardContest
  expanded: boolean
  onToggle: () => void
  traded?: TradedLine[]
  picker: PickerState
}

/** A game from the schedule that expands to show its markets. */
export function PickRow(props: PickRowProps) {
  const { event, boardContest, expanded, onToggle, traded, picker } = props
  const [wasOpened, setWasOpened] = useState(expanded)
  if (expanded && !wasOpened) setWasOpened(true)
  // The league's board may lack the game or have failed to load, so fetch the game's own board.
  const needsOwnBoard = wasOpened && !boardContest
  const ownBoard = useMarketBoard(
    needsOwnBoard ? { contest_id: String(event.event_id), contest_type: 'team' } : undefined,
  )
  const contest = boardContest ?? (needsOwnBoard ? ownBoard.data?.[0] : undefined)
  const markets = contest && marketsWithSelections(contest, picker.getDef, traded, picker.chosen)
  const selections = markets?.flatMap(market => market.selections) ?? []
  const hasNone = markets ? markets.length === 0 : needsOwnBoard && ownBoard.isSuccess

  return (
    <PickCard
      event={event}
      marketCount={markets?.length}
      pickedCount={countSelected(selections, picker)}
      expanded={expanded}
      onToggle={onToggle}
      disabled={hasNone}
      loading={needsOwnBoard && ownBoard.isLoading}
    >
      {markets ? (
        <MarketPicker markets={markets} traded={traded} picker={picker} />
      ) : ownBoard.isLoadingError ? (
        <LoadingErrorCard message="This game’s markets didn’t load." onRetry={ownBoard.refetch} />
      ) : (
        <Spinner />
      )}
    </PickCard>
  )
}
