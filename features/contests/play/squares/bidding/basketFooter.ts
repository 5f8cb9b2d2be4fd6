/*
 * Turns a board and a basket into the content of the play footer, or into undefined when nothing
 * is chosen. It keeps no state: the label, caption and buttons follow from the two arguments, and
 * the caller supplies the handlers.
 */
import { formatCount, money } from '@quorvex/exchange/engagements'
import type { PlayFooter } from '../../../frame/PlayFooter'
import type { Board } from '../board'
import { type Basket, remainingSquares, totalOf } from './basket'

type BasketActions = { onReview: () => void; onClear: () => void }

/** Returns a footer that shows the basket while the player chooses squares. */
export function basketFooter(
  board: Board,
  basket: Basket,
  { onReview, onClear }: BasketActions,
): PlayFooter | undefined {
  const { size } = basket
  if (size === 0) return undefined
  const remaining = remainingSquares(board)
  // Filling the allowance exactly is fine. With 100 squares and 48 owned, two more may be taken,
  // so a third chosen square disables the review button.
  const isTooMuch = size > remaining
  return {
    label: formatCount(size, 'square'),
    caption: isTooMuch
      ? `You can only take ${remaining} more`
      : `${money(totalOf(basket), board.marketType)}${board.isSealed ? ' · sealed until the close' : ''}`,
    primary: {
      title: 'Review bids',
      disabled: isTooMuch,
      onPress: onReview,
      testID: 'squares-review',
    },
    secondary: board.underWay.size > 0 ? undefined : { title: 'Clear', onPress: onClear },
  }
}
