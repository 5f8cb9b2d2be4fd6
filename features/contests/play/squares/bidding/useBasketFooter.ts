/*
 * Publishes the basket's footer through the setter from useSetPlayFooter and withdraws it when the
 * basket empties or the component unmounts. The values shown are worked out during render, and the
 * effect publishes them again when one of them changes.
 */
import { counted, money } from '@quorvex/exchange/engagements'
import { useEffect, useEffectEvent } from 'react'
import { useSetPlayFooter } from '../../../frame/PlayFooter'
import type { Board } from '../board'
import { type Basket, remainingFor, totalOf } from './basket'

type BasketActions = { onReview: () => void; onClear: () => void }

/** Keeps what is in the basket in sight, under the board. */
export function useBasketFooter(
  board: Board,
  basket: Basket,
  { onReview, onClear }: BasketActions,
) {
  const setFooter = useSetPlayFooter()
  // As effect events, the handlers stay out of the dependency list, so new callbacks from the
  // parent don't publish the footer again.
  const review = useEffectEvent(onReview)
  const clear = useEffectEvent(onClear)
  const { size } = basket
  const isUnderWay = board.underWay.size > 0
  const remaining = remainingFor(board)
  const isTooMuch = size > remaining
  // Being a string, it is compared by value, so an equal basket in a new Map doesn't rerun the
  // effect.
  const caption = isTooMuch
    ? `You can only take ${remaining} more`
    : `${money(totalOf(basket), board.marketType)}${board.isSealed ? ' · sealed until the close' : ''}`
  useEffect(() => {
    if (size === 0) return
    setFooter({
      label: counted(size, 'square'),
      caption,
      primary: {
        title: 'Review bids',
        disabled: isTooMuch,
        onPress: () => review(),
        testID: 'squares-review',
      },
      secondary: isUnderWay ? undefined : { title: 'Clear', onPress: () => clear() },
    })
    // This also runs before each rerun, which is why an empty basket can simply return early
    // above.
    return () => setFooter(undefined)
  }, [setFooter, size, caption, isTooMuch, isUnderWay])
}
