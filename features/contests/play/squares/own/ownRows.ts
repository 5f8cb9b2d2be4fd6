import type { Id, Square, SquaresOffer } from '@quorvex/api'
import { type Board, formatDigits, idOf, ownerOf } from '../board'
import { markGone, type ShownOffer } from '../resale/shownOffer'

export type OwnRow = {
  square: Square
  label: string
  state: 'held' | 'bid' | 'outbid' | 'gone'
  amount: number
  /** Other players' bids for the square, the highest first. */
  incoming: ShownOffer[]
  ask?: ShownOffer
  isLive: boolean
}

/** Marks a row as gone, because the player has sold the square or lost it in another way. */
export const markRowGone = (row: OwnRow): OwnRow => ({
  ...row,
  state: 'gone',
  isLive: false,
  incoming: row.incoming.map(markGone),
})

/**
 * Lists the squares that the player owns, has bid on or was outbid on. Those that the player
 * may want to respond to come first.
 */
export function ownRows(
  board: Board,
  lost: { square_v2_id: Id; ended_reason?: string }[],
): OwnRow[] {
  if (board.viewer === undefined) return []
  const outbid = new Set(
    lost.filter(each => each.ended_reason === 'outbid').map(each => String(each.square_v2_id)),
  )
  return board.squares
    .flatMap(square => {
      const state = stateOf(board, square, outbid)
      return state ? [rowOf(board, square, state)] : []
    })
    .sort(
      (one, other) =>
        rankOf(one) - rankOf(other) ||
        bestOf(other) - bestOf(one) ||
        one.label.localeCompare(other.label),
    )
}

function stateOf(
  { viewer, bids }: Board,
  square: Square,
  outbid: Set<string>,
): OwnRow['state'] | undefined {
  if (ownerOf(square) === viewer) return 'held'
  if (bids.has(idOf(square))) return 'bid'
  return outbid.has(idOf(square)) ? 'outbid' : undefined
}

function rowOf(board: Board, square: Square, state: OwnRow['state']): OwnRow {
  const id = idOf(square)
  const { live } = board
  const offers = board.offers.get(id) ?? []
  const isOwn = ({ player_id }: SquaresOffer) => String(player_id) === board.viewer
  return {
    square,
    label: formatDigits(square),
    state,
    amount: (state === 'bid' ? board.bids.get(id)?.amount : square.purchase_price) ?? 0,
    incoming:
      state === 'held'
        ? offers
            .filter(offer => offer.offer_type === 'bid' && !isOwn(offer))
            .sort((one, other) => other.amount - one.amount)
        : [],
    ask: offers.find(offer => offer.offer_type === 'ask' && isOwn(offer)),
    isLive: live?.status === 'active' && String(live.square_v2_id ?? '') === id,
  }
}

function rankOf({ state, incoming, isLive, ask }: OwnRow): number {
  if (incoming.length > 0 || state === 'outbid') return 0
  if (isLive) return 1
  if (ask) return 2
  return state === 'bid' ? 3 : 4
}

function bestOf({ incoming }: OwnRow): number {
  return incoming[0]?.amount ?? 0
}
