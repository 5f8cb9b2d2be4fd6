import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { roundToCents } from '@quorvex/exchange/money'
import { type Board, idOf, ownerOf } from '../board'

/** Bids in dollars, keyed by the square's id, in the order in which the squares were chosen. */
export type Basket = ReadonlyMap<string, number>

export const NO_BIDS: Basket = new Map()

/** In dollars. The smallest raise that outbids somebody, and the step of the "+" and "−" buttons. */
const MIN_RAISE = 0.5

/** Returns the lowest bid that the board accepts for a square. */
export function minBidFor(board: Board, square: Square): number {
  if (board.isSealed) return roundToCents(board.bids.get(idOf(square))?.amount ?? board.minBid)
  if (ownerOf(square) === undefined) return board.minBid
  return roundToCents((square.purchase_price ?? 0) + MIN_RAISE)
}

export function isBlocked(board: Board, square: Square): boolean {
  const { isOpen, canPlay, isSealed, viewer, underWay } = board
  if (!isOpen || !canPlay || underWay.has(idOf(square))) return true
  // In a sealed auction nobody knows who leads, so the player can bid on any square.
  if (isSealed) return false
  // A resold square has left the auction: nobody can outbid its buyer.
  const isResold = square.last_trade_price != null
  return isResold || (viewer !== undefined && ownerOf(square) === viewer)
}

/**
 * Returns the problem with a bid, if others have bid on the square since it was chosen. Returns undefined
 * while the bid is being sent, because the change may come from this bid itself.
 */
export function bidProblem(basket: Basket, board: Board, square: Square): string | undefined {
  const { isOpen, canPlay, underWay } = board
  const floor = minBidFor(board, square)
  if (!isOpen || !canPlay || underWay.has(idOf(square))) return undefined
  if (isBlocked(board, square)) return 'This square takes no more bids from you.'
  if ((basket.get(idOf(square)) ?? floor) >= floor) return undefined
  return `That has to be at least ${money(floor, board.marketType)}.`
}

export function toggleSquare(basket: Basket, board: Board, square: Square): Basket {
  const next = new Map(basket)
  if (!next.delete(idOf(square))) next.set(idOf(square), minBidFor(board, square))
  return next
}

export function changeBid(basket: Basket, board: Board, square: Square, steps: 1 | -1): Basket {
  const floor = minBidFor(board, square)
  const amount = (basket.get(idOf(square)) ?? floor) + steps * MIN_RAISE
  return new Map(basket).set(idOf(square), Math.max(floor, roundToCents(amount)))
}

/** Returns the bids that the board doesn't show as accepted yet. */
export function unacceptedBids(basket: Basket, board: Board): Basket {
  const { isSealed, viewer, bids, byId } = board
  const isAccepted = ([id, amount]: [string, number]) => {
    if (isSealed) return (bids.get(id)?.amount ?? 0) >= amount
    const square = byId.get(id)
    return square !== undefined && viewer !== undefined && ownerOf(square) === viewer
  }
  return new Map([...basket].filter(bid => !isAccepted(bid)))
}

export function totalOf(basket: Basket): number {
  return roundToCents([...basket.values()].reduce((sum, amount) => sum + amount, 0))
}

/** Returns how many more squares the player may buy. Nobody may own more than half the board. */
export function remainingSquares({ squares, ownSquares }: Board): number {
  return Math.max(0, Math.floor(squares.length / 2) - ownSquares.length)
}

/** Returns how much the basket's sealed bids hold in addition to the player's earlier ones. */
export function additionalReserve(basket: Basket, { bids }: Board): number {
  let reserve = 0
  for (const [id, amount] of basket) {
    reserve = roundToCents(reserve + Math.max(0, amount - (bids.get(id)?.amount ?? 0)))
  }
  return reserve
}

export function toRequest(basket: Basket) {
  return [...basket].map(([square_v2_id, amount]) => ({ square_v2_id, amount }))
}
