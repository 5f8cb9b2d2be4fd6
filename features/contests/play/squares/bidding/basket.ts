import type { Square } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
import { type Board, idOf, ownerOf } from '../board'

/** Bids in dollars by square, in the order in which the squares were chosen. */
export type Basket = ReadonlyMap<string, number>

export const NO_BIDS: Basket = new Map()

/** What it takes to outbid somebody, and what "+" and "−" move a bid by. */
const STEP = 0.5

/** The lowest bid that the board accepts for a square. */
export function floorOf(board: Board, square: Square): number {
  if (board.isSealed) return toCents(board.bids.get(idOf(square))?.amount ?? board.price)
  if (ownerOf(square) === undefined) return board.price
  return toCents((square.purchase_price ?? 0) + STEP)
}

export function isBlocked(board: Board, square: Square): boolean {
  const { isOpen, canPlay, isSealed, viewer, underWay } = board
  if (!isOpen || !canPlay || underWay.has(idOf(square))) return true
  // Whose bid is the highest, nobody knows of sealed ones.
  if (isSealed) return false
  // Whoever bought it from its holder is not outbid: it has left the auction.
  const isResold = square.last_trade_price != null
  return isResold || (viewer !== undefined && ownerOf(square) === viewer)
}

/** Why a bid can't be sent: others have gone on since. One that is on its way may have led to that itself. */
export function problemWith(basket: Basket, board: Board, square: Square): string | undefined {
  const { isOpen, canPlay, underWay } = board
  const floor = floorOf(board, square)
  if (!isOpen || !canPlay || underWay.has(idOf(square))) return undefined
  if (isBlocked(board, square)) return 'This square takes no more bids from you.'
  if ((basket.get(idOf(square)) ?? floor) >= floor) return undefined
  return `That has to be at least ${money(floor, board.marketType)}.`
}

export function toggled(basket: Basket, board: Board, square: Square): Basket {
  const next = new Map(basket)
  if (!next.delete(idOf(square))) next.set(idOf(square), floorOf(board, square))
  return next
}

export function stepped(basket: Basket, board: Board, square: Square, steps: 1 | -1): Basket {
  const floor = floorOf(board, square)
  const amount = (basket.get(idOf(square)) ?? floor) + steps * STEP
  return new Map(basket).set(idOf(square), Math.max(floor, toCents(amount)))
}

/** The bids that don't stand on the board yet. */
export function stillToSend(basket: Basket, board: Board): Basket {
  const { isSealed, viewer, bids, byId } = board
  const stands = ([id, amount]: [string, number]) => {
    if (isSealed) return (bids.get(id)?.amount ?? 0) >= amount
    const square = byId.get(id)
    return square !== undefined && viewer !== undefined && ownerOf(square) === viewer
  }
  return new Map([...basket].filter(bid => !stands(bid)))
}

export function totalOf(basket: Basket): number {
  return toCents([...basket.values()].reduce((sum, amount) => sum + amount, 0))
}

/** How many more squares the player may take: nobody holds more than half the board. */
export function remainingFor({ squares, own }: Board): number {
  return Math.max(0, Math.floor(squares.length / 2) - own.length)
}

/** What sealed bids hold on top of the player's standing ones. */
export function reserveOf(basket: Basket, { bids }: Board): number {
  let reserve = 0
  for (const [id, amount] of basket) {
    reserve = toCents(reserve + Math.max(0, amount - (bids.get(id)?.amount ?? 0)))
  }
  return reserve
}

export function toSend(basket: Basket) {
  return [...basket].map(([square_v2_id, amount]) => ({ square_v2_id, amount }))
}
