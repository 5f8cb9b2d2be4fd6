import { useEffect, useEffectEvent } from 'react'
import { useKept, without } from '../../../useKept'
import type { Board } from '../board'
import { type Basket, isBlocked, NO_BIDS } from './basket'

/** What the player is about to bid. */
export function useBasket(board: Board) {
  const [basket, keep] = useKept(`basket ${board.key}`, NO_BIDS)
  const change = (update: (now: Basket) => Basket) =>
    keep(now => {
      const next = update(now)
      return next.size > 0 ? next : NO_BIDS
    })
  const sortOut = useEffectEvent(() => {
    if (basket.size > 0) change(now => stillWanted(board, now))
  })
  useEffect(() => sortOut(), [])
  return {
    basket,
    setBasket: (next: Basket) => change(() => next),
    /** What was chosen while the bids were on their way is still to be sent. */
    takeOut: (sent: Basket) => change(now => without(now, sent)),
  }
}

/** Some of it may have been bought while the player was away. */
function stillWanted(board: Board, basket: Basket): Basket {
  return new Map(
    [...basket].filter(([id, amount]) => {
      const square = board.byId.get(id)
      return square && !isBlocked(board, square) && amount > (board.bids.get(id)?.amount ?? -1)
    }),
  )
}
