import { useState } from 'react'
import type { Board } from '../board'
import { type Basket, isBlocked, NO_BIDS } from './basket'

/** By board, and whose it is: nobody's as long as a visitor fills it. */
const baskets = new Map<string, { owner?: string; basket: Basket }>()

/** What the player is about to bid. It waits for whoever signs in meanwhile, or comes back to the board. */
export function useBasket(board: Board) {
  const [basket, setBasket] = useState(() => stillWanted(board))
  return {
    basket,
    setBasket: (next: Basket) => {
      setBasket(next)
      baskets.set(board.key, { owner: board.viewer, basket: next })
    },
  }
}

/** Some of it may have been bought as the player left. */
function stillWanted(board: Board): Basket {
  const { owner, basket } = baskets.get(board.key) ?? { basket: NO_BIDS }
  if (owner !== undefined && owner !== board.viewer) return NO_BIDS
  return new Map(
    [...basket].filter(([id, amount]) => {
      const square = board.byId.get(id)
      return square && !isBlocked(board, square) && amount > (board.bids.get(id)?.amount ?? -1)
    }),
  )
}
