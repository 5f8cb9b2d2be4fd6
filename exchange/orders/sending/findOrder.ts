import type { Id, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import { walletKeys } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { newTrace, type Sought, tracesIn } from './ordersInBooks'
import { readBooksAnew } from './readBooksAnew'

/** What the service answers to an order that stands. Its calls differ in what they leave out. */
export type Placed = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

/** An order as it was when it left, to be found again should its answer get lost. */
export type SentOrder = {
  sought: Sought
  /** What the books showed before it; absent when they hadn't been read. */
  known?: string[]
}

/** Nobody can say whether the order stands: sent again, it may be bought twice. */
export class UnknownResult extends Error {
  constructor() {
    super(
      'We couldn’t find out whether it went through. Look in your portfolio before you send it again.',
    )
  }
}

/** A connection that breaks at once may leave the service this long at work. */
export const LEAST_PATIENCE_MS = 4_000

const LOOK_AGAIN_MS = 1_500
const LONGEST_SEARCH_MS = 600_000

export function markSent(queryClient: QueryClient, sought: Sought): SentOrder {
  const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  return { sought, known: books && tracesIn(books, sought) }
}

/**
 * Looks for an order in the player's books, read anew: nothing once they show that it doesn't stand.
 * While the service may still be at work on it, that is not known: hence the patience. After a
 * refusal it takes none, and one look is enough.
 */
export async function findOrder(
  queryClient: QueryClient,
  { sought, known }: SentOrder,
  patienceMs: number,
): Promise<Placed | undefined> {
  void queryClient.invalidateQueries({ queryKey: walletKeys.balance })
  const begin = Date.now()
  const booksOf = () => queryClient.getQueryCache().find({ queryKey: PORTFOLIO_KEY })
  const own = booksOf()
  // The next player's books know nothing of it.
  while (known && booksOf() === own && Date.now() - begin < LONGEST_SEARCH_MS) {
    const isLate = Date.now() - begin >= patienceMs
    const books = await readBooksAnew(queryClient).catch(() => undefined)
    const found = books && newTrace(books, sought, known)
    if (found) {
      const { entry, orderId } = found
      return {
        order_context_hash: entry.order_context_hash,
        portfolio_entry: entry,
        order_context: { order_ids: orderId === undefined ? [] : [orderId] },
        parlay: entry.parlay,
      }
    }
    if (isLate && (books || patienceMs === 0)) return undefined
    await new Promise(resolve => setTimeout(resolve, LOOK_AGAIN_MS))
  }
  if (patienceMs === 0) return undefined
  throw new UnknownResult()
}
