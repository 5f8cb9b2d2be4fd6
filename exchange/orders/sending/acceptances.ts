import type { Id } from '@quorvex/api'
import { readBooks } from '@quorvex/exchange/books'
import { isSameId, ORDER_WORDS, type OrderKind } from './placed'

/** A challenge that the player takes on. Nobody else can, so one that is accepted tells. */
export const ACCEPTANCE: OrderKind<{ orderId: Id }> = {
  name: 'acceptance',
  ...ORDER_WORDS,
  noun: 'acceptance',
  about: ({ orderId }) => String(orderId),
  nothing: 'The challenge didn’t hear of your answer. Nothing was spent.',
  done: 'Challenge accepted',
  tracesIn: () => [],
  knownIn: () => [],
  traces: async ({ orderId }) =>
    (await betsFrom(orderId)).map(entry => ({ answer: { portfolio_entry: entry } })),
}

/** What the player holds since accepting a challenge. */
export async function betsFrom(orderId: Id) {
  const { FOR_MONEY, FREE } = await readBooks()
  return [...Object.values(FOR_MONEY), ...Object.values(FREE)].filter(({ h2h_challenges = [] }) =>
    h2h_challenges.some(
      ({ order_id, status }) => isSameId(order_id, orderId) && status === 'accepted',
    ),
  )
}
