import type {
  Id,
  MarketType,
  OrderContextHash,
  PortfolioEntry,
  PortfolioParlay,
} from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBooks, readBooks } from '@quorvex/exchange/books'
import { centsOf } from '@quorvex/exchange/money'
import type { MoneyWrite, Trace } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'

/** What the service answers to an order that stands. Its calls differ in what they leave out. */
export type Placed = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

export type OrderKind<Trail> = MoneyWrite<Trail, Placed> & {
  /** The names of the records like it that stand in the books already. */
  known: (queryClient: QueryClient, trail: Trail) => string[]
}

/** An order that the player's books show: `tracesIn` finds there what is like it. */
export function orderKind<Trail>({
  tracesIn,
  keepSame = async traces => traces,
  ...words
}: Pick<MoneyWrite<Trail, Placed>, 'name' | 'noun'> & {
  tracesIn: (books: PortfolioBooks, trail: Trail) => Trace<Placed>[]
  /** Asks for more, where the books alone don't tell one order from another. */
  keepSame?: (traces: Trace<Placed>[], trail: Trail) => Promise<Trace<Placed>[]>
}): OrderKind<Trail> {
  return {
    ...words,
    shownIn: 'in your portfolio',
    known: (queryClient, trail) => {
      const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
      return books ? tracesIn(books, trail).map(({ name }) => name) : []
    },
    find: async trail => keepSame(tracesIn(await readBooks(), trail), trail),
  }
}

/** An order is for an outcome, in one of the two books. */
export type OutcomeTrail = { hash: OrderContextHash; unit: MarketType; amount: number }

export function orderTrace(entry: PortfolioEntry, orderId: Id): Trace<Placed> {
  const { order_context_hash } = entry
  const order_context = { order_ids: [orderId] }
  return {
    name: String(orderId),
    answer: { order_context_hash, portfolio_entry: entry, order_context },
  }
}

/** What the service leaves out speaks against nothing. */
export function isSameAmount(told: number | undefined, sought: number): boolean {
  return told === undefined || centsOf(told) === centsOf(sought)
}

export function isSameId(told: Id | undefined, sought: Id | undefined): boolean {
  return String(told ?? '') === String(sought ?? '')
}
