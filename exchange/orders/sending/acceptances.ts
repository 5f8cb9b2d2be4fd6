import type { Id, OrderContextHash } from '@quorvex/api'
import type { PortfolioBooks } from '@quorvex/exchange/books'
import { findTraces } from './findTraces'
import { isSameId, ORDER_WORDS, type OrderKind } from './placed'

/** A challenge that the player takes on. Nobody else can, so one that is accepted tells. */
export const ACCEPTANCE: OrderKind<{ orderId: Id; hash: OrderContextHash }> = {
  name: 'acceptance',
  ...ORDER_WORDS,
  noun: 'acceptance',
  about: ({ orderId }) => String(orderId),
  nothing: 'The challenge didn’t hear of your answer. Nothing was spent.',
  done: 'Challenge accepted',
  tracesIn: () => [],
  knownIn: () => [],
  traces: ({ orderId, hash }, sent) =>
    findTraces(sent, [hash], books =>
      betsFrom(orderId, books).map(entry => ({
        answer: { order_context_hash: entry.order_context_hash, portfolio_entry: entry },
      })),
    ),
}

/** What the player holds since accepting a challenge. */
export function betsFrom(orderId: Id, { FOR_MONEY, FREE }: PortfolioBooks) {
  return [...Object.values(FOR_MONEY), ...Object.values(FREE)].filter(({ h2h_challenges = [] }) =>
    h2h_challenges.some(
      ({ order_id, status }) => isSameId(order_id, orderId) && status === 'accepted',
    ),
  )
}
