import type { Square } from '@quorvex/api'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { type Basket, isBlocked } from '../bidding/basket'
import { type Board, formatShortMoney, idOf, ownerOf, titleOf } from '../board'

/** The content of one cell. It has no nested objects, so that a shallow comparison is enough. */
export type Cell = {
  id: string
  column: number
  row: number
  fill: 'basket' | 'outbid' | 'own' | 'taken' | 'free'
  border?: 'won' | 'live' | 'outbid'
  icon?: 'crown' | 'check'
  /** The owner's name or the price. */
  text: string
  price?: string
  hasAsk: boolean
  hasBid: boolean
  /** Whether other players have placed sealed bids on it. */
  hasOtherBids: boolean
  enabled: boolean
  label: string
}

export type GridState = {
  board: Board
  basket: Basket
  /** Squares on which the player has just been outbid. */
  outbid: Set<string>
  bidCounts?: Record<string, number>
  identity: (id: string | undefined) => PlayerIdentity
}

/** Returns a square's column and row: its digits once they are drawn, its position on the board before that. */
export function positionOf(
  { hasDigits }: Board,
  square: Square,
): { column?: number; row?: number } {
  return hasDigits
    ? { column: square.score_x, row: square.score_y }
    : { column: square.loc_x, row: square.loc_y }
}

export function cellOf(state: GridState, square: Square, column: number, row: number): Cell {
  const { board, basket, outbid, bidCounts = {}, identity } = state
  const { viewer, winningSquares, live, isOpen, isSealed, isTrading, marketType, bids, offers } =
    board
  const id = idOf(square)
  const owner = ownerOf(square)
  const isOwn = owner !== undefined && owner === viewer
  const isLost = !isOwn && outbid.has(id)
  const isChosen = basket.has(id)
  const hasWon = winningSquares.has(id)
  const isLive = !hasWon && live?.square_v2_id !== undefined && String(live.square_v2_id) === id
  const offered = (offers.get(id) ?? []).map(({ offer_type }) => offer_type)
  const free = board.minBid > 0 ? formatShortMoney(board.minBid, marketType) : '—'
  const paid = square.purchase_price ?? 0
  const words =
    isSealed && isOpen
      ? { text: bids.has(id) ? 'Bid' : free }
      : owner === undefined
        ? { text: free }
        : {
            text: isOwn ? 'You' : isLost ? 'Outbid' : identity(owner).short,
            price: isOpen && paid > 0 ? formatShortMoney(paid, marketType) : undefined,
          }
  return {
    id,
    column,
    row,
    fill: isChosen ? 'basket' : isLost ? 'outbid' : isOwn ? 'own' : owner ? 'taken' : 'free',
    border: hasWon ? 'won' : isLive ? 'live' : isLost ? 'outbid' : undefined,
    icon: hasWon ? 'crown' : isChosen ? 'check' : undefined,
    ...words,
    hasAsk: offered.includes('ask'),
    hasBid: offered.includes('bid'),
    hasOtherBids: isSealed && isOpen && (bidCounts[id] ?? 0) - (bids.has(id) ? 1 : 0) > 0,
    enabled: !isBlocked(board, square) || (!isOpen && isTrading),
    label: [
      titleOf(board, square),
      words.text,
      words.price,
      isChosen && 'in your basket',
      hasWon && 'won a period',
      isLive && 'in the money',
    ]
      .filter(Boolean)
      .join(', '),
  }
}
