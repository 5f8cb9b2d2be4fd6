/*
 * Finds an accepted challenge in the portfolio books. Each entry that lists the order as accepted
 * becomes a trace, named by the order id and shaped like an answer with the entry and its hash.
 */
import type { Id } from '@quorvex/api'
import type { PortfolioBooks } from '@quorvex/exchange/books'
import { isSameId, orderKind } from '../sending/placed'

/** A challenge that the player takes on. */
export const ACCEPTANCE = orderKind<{ orderId: Id }>({
  name: 'acceptance',
  noun: 'acceptance',
  tracesIn: (books, { orderId }) =>
    betsFrom(orderId, books).map(entry => ({
      name: String(orderId),
      answer: { order_context_hash: entry.order_context_hash, portfolio_entry: entry },
    })),
})

/** What the player holds since accepting a challenge. */
export function betsFrom(orderId: Id, { FOR_MONEY, FREE }: PortfolioBooks) {
  // Both books are searched, because an order id alone doesn't tell which one holds the bet.
  return [...Object.values(FOR_MONEY), ...Object.values(FREE)].filter(({ h2h_challenges = [] }) =>
    h2h_challenges.some(
      ({ order_id, status }) => isSameId(order_id, orderId) && status === 'accepted',
    ),
  )
}
