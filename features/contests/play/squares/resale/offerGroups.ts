/*
 * Turns the board's map of offers into sorted groups, one for each square, with a title and an
 * action on each line. `groupOf` splits a square's offers by player and kind, and `rankOf` then
 * orders the groups by what the viewer can do with them.
 */
import type { Square, SquaresOffer } from '@quorvex/api'
import { type Board, ownerOf } from '../board'
import type { ShownOffer } from './shownOffer'

export type OfferLine = {
  offer: ShownOffer
  title: string
  isOwn: boolean
  /** What the viewer can do with the offer. */
  action: 'cancel' | 'buy' | 'sell'
}

export type OfferGroup = {
  id: string
  square?: Square
  isOwned: boolean
  /** The highest bid for a square that the viewer owns. */
  best?: SquaresOffer
  ask?: SquaresOffer
  lines: OfferLine[]
}

/** Groups the open offers by square. Bids that the viewer can accept come first. */
export function offerGroups(board: Board): OfferGroup[] {
  // Equal ranks are ordered by the best bid, then by id. Groups with best bids of 25 and 40 come
  // out as 40, 25, ahead of one with only an ask. Ids compare as text, so "10" precedes "9".
  return [...board.offers]
    .map(([id, offers]) => groupOf(board, id, offers))
    .sort(
      (one, other) =>
        rankOf(one) - rankOf(other) ||
        (other.best?.amount ?? 0) - (one.best?.amount ?? 0) ||
        (one.id < other.id ? -1 : 1),
    )
}

function groupOf({ byId, viewer }: Board, id: string, offers: SquaresOffer[]): OfferGroup {
  const square = byId.get(id)
  const isOwned = viewer !== undefined && square !== undefined && ownerOf(square) === viewer
  const isOwn = ({ player_id }: SquaresOffer) => String(player_id) === viewer
  const own = offers.filter(isOwn)
  const others = offers.filter(offer => !isOwn(offer))
  // `best` is the first of these, so they must be sorted. `bidsIn` returns a new array, which
  // leaves the board's list untouched.
  const incoming = isOwned ? bidsIn(others).sort((one, other) => other.amount - one.amount) : []
  const ask = asksIn(own)[0]
  // Other players' bids get a line only if the viewer owns the square, since nobody else can
  // accept them.
  const lines: OfferLine[] = [
    ...incoming.map(offer => line(offer, 'Offer to buy yours', 'sell')),
    ...asksIn(own).map(offer => line(offer, 'Your asking price', 'cancel')),
    ...asksIn(others).map(offer => line(offer, 'For sale', 'buy')),
    ...bidsIn(own).map(offer => line(offer, 'Your bid', 'cancel')),
  ]
  return { id, square, isOwned, best: incoming[0], ask, lines }
}

function line(offer: SquaresOffer, title: string, action: OfferLine['action']): OfferLine {
  return { offer, title, action, isOwn: action === 'cancel' }
}

function bidsIn(offers: SquaresOffer[]) {
  return offers.filter(({ offer_type }) => offer_type === 'bid')
}

function asksIn(offers: SquaresOffer[]) {
  return offers.filter(({ offer_type }) => offer_type === 'ask')
}

/**
 * Rank 3 is for groups with nothing to accept and no ask of the viewer's, such as one with only
 * the viewer's own bid.
 */
function rankOf({ best, ask, lines }: OfferGroup): number {
  if (best) return 0
  if (ask) return 1
  return lines.some(({ action }) => action === 'buy') ? 2 : 3
}
