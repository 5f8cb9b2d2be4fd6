/*
 * Recognises a parlay offer or a stake in a parlay by what it left in the player's books. Both
 * kinds hand `orderKind` a `tracesIn` that filters entries and returns named traces, whose answers
 * come from `placedWith`.
 */
import type { OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { isSameAmount, orderKind, type Placed } from '../sending/placed'

/** A parlay that the player offers, always for real money. */
export const PARLAY = orderKind<{ legs: OrderContextHash[]; amount: number }>({
  name: 'parlay',
  noun: 'parlay',
  // The number of legs must agree as well as each leg: without it, an offer of A and B would also
  // match a parlay of A, B and C.
  tracesIn: ({ FOR_MONEY }, { legs, amount }) =>
    Object.values(FOR_MONEY)
      .filter(
        ({ parlay, legs: told = {} }) =>
          parlay !== undefined &&
          isSameAmount(parlay.offer_amt, amount) &&
          parlay.legs === legs.length &&
          legs.every(leg => leg in told),
      )
      .map(entry => ({ name: entry.order_context_hash, answer: placedWith(entry) })),
})

/** A stake in somebody's parlay. Stakes have no ids: those that are alike are counted. */
export const PARLAY_STAKE = orderKind<{
  hash: OrderContextHash
  side: 'taker' | 'maker'
  amount: number
}>({
  name: 'parlay stake',
  noun: 'stake',
  tracesIn: ({ FOR_MONEY, FREE }, { hash, side, amount }) => {
    const entry = FOR_MONEY[hash] ?? FREE[hash]
    const stakes = entry?.parlay_positions ?? []
    // The place is counted after filtering, among equal stakes on one side. With two such stakes
    // the names are `stake 0` and `stake 1`, so a third one adds `stake 2`.
    return stakes
      .filter(stake => stake.side === side && isSameAmount(stake.stake, amount))
      .map((_stake, place) => ({ name: `stake ${place}`, answer: placedWith(entry) }))
  },
})

function placedWith(entry: PortfolioEntry | undefined): Placed {
  return { parlay: entry?.parlay, portfolio_entry: entry }
}
