/*
 * Turns one side of a market into a tappable cell with its name, line, live odds and, in wager
 * contests, the stake on it. The side's hash ties everything together: it finds the price, the
 * tally and the parts of the outcome's key. `cellState` settles the remaining look of the cell
 * from these.
 */
import type { MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { formatAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { usePrice } from '@quorvex/frame/realtime'
import { OutcomeCell, tapFeedback } from '@quorvex/ui'
import {
  nameOf,
  type PickBoardContest,
  type PickBoardMarket,
  type PickBoardSide,
} from './pickBoard'
import { cellState, hashOf, type PickState, type PickTally } from './picks'

type PickCellProps = {
  side: PickBoardSide
  market: PickBoardMarket
  game: PickBoardContest
  pickState: PickState
  marketType?: MarketType
  onPress: () => void
}

/** One outcome to pick. Subscribes to its own price, so that a price change re-renders only this cell. */
export function PickCell({ side, market, game, pickState, marketType, onPress }: PickCellProps) {
  const hash = hashOf(side)
  const price = usePrice(hash)?.best_price
  const { sideType, line } = parseOutcomeKey(hash)
  const tally = pickState.tallies.get(hash)
  // One wager on any side gives every cell of the market a caption, which is empty for the sides
  // without a stake.
  const showsStakes =
    pickState.isWager && market.sides.some(each => pickState.tallies.has(hashOf(each)))
  // `status` is taken out of the rest so that it can default to an empty string when `cellState`
  // gives none.
  const { status = '', ...state } = cellState({ side, market, game }, Boolean(price), pickState)
  return (
    <OutcomeCell
      name={nameOf(side)}
      // Only shown beside a competitor's name. The titles of other outcomes already contain the line.
      line={side.name && formatLine(line, market.isSpread)}
      image={side.image}
      avatar={sideType === 'team' || sideType === 'athlete'}
      value={price ? formatAmerican(parlayLegOdds(price)) : '—'}
      hollow={!price}
      caption={showsStakes ? (tally ? formatWager(tally, marketType) : '') : undefined}
      status={status}
      {...state}
      onPress={() => {
        tapFeedback()
        onPress()
      }}
      testID={`pick-${hash}`}
    />
  )
}

/** Values in an outcome's key that mean "no line". */
const NO_LINE = ['', '0', 'null', 'undefined']

/**
 * The key holds the line as text. In a spread "3.5" becomes "+3.5" and "-3.5" stays as it is;
 * outside spreads the text is unchanged.
 */
function formatLine(line: string, isSpread: boolean): string | undefined {
  if (NO_LINE.includes(line)) return undefined
  return isSpread && Number(line) > 0 ? `+${line}` : line
}

function formatWager({ stake, potential, count }: PickTally, marketType?: MarketType): string {
  // `potential` includes the stake, so the winnings are the difference: a stake of 10 with a
  // potential of 25 reads as 10 to win 15.
  const wager = `${money(stake, marketType)} to win ${money(potential - stake, marketType)}`
  return count > 1 ? `${wager} · ${count} wagers` : wager
}
