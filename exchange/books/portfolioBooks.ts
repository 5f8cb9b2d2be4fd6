import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'

/** One book: the player's entries by outcome key. */
export type PortfolioBook = Record<OrderContextHash, PortfolioEntry>

/** Everything that the player has on the exchange, for real money and in practice. */
export type PortfolioBooks = Record<MarketType, PortfolioBook>

type Difference = {
  unit: MarketType
  hash: OrderContextHash
  previous: PortfolioEntry | undefined
  next: PortfolioEntry | undefined
}

/** The entries in which two states of the cached books differ: one that hasn't changed stays the same object. */
function differences(before: PortfolioBooks, after: PortfolioBooks): Difference[] {
  return (['FOR_MONEY', 'FREE'] as const).flatMap(unit =>
    Object.keys({ ...before[unit], ...after[unit] })
      .map(hash => ({ unit, hash, previous: before[unit][hash], next: after[unit][hash] }))
      .filter(({ previous, next }) => previous !== next),
  )
}

/** An answer, with what orders and pushes have written into the books since it was asked for. */
export function withWrites(
  answer: PortfolioBooks,
  asked: PortfolioBooks | undefined,
  now: PortfolioBooks | undefined,
): PortfolioBooks {
  if (!asked || !now) return answer
  const books = { FOR_MONEY: { ...answer.FOR_MONEY }, FREE: { ...answer.FREE } }
  for (const { unit, hash, next } of differences(asked, now)) {
    if (next) books[unit][hash] = next
    else delete books[unit][hash]
  }
  return books
}
