import { useKept } from '../../useKept'
import type { Board } from '../board'
import { type Basket, isBlocked, NO_BIDS } from './basket'

/** What the player is about to bid. */
export function useBasket(board: Board) {
  const [basket, setBasket] = useKept<Basket>(`basket ${board.key}`, kept =>
    kept ? stillWanted(board, kept) : NO_BIDS,
  )
  return { basket, setBasket }
}

/** Some of it may have been bought as the player left. */
function stillWanted(board: Board, basket: Basket): Basket {
  return new Map(
    [...basket].filter(([id, amount]) => {
      const square = board.byId.get(id)
      return square && !isBlocked(board, square) && amount > (board.bids.get(id)?.amount ?? -1)
    }),
  )
}
