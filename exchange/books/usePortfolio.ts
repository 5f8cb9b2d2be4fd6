import {
  getPortfolioV2,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { useAccountQuery, useActiveBalance, useSettingsQuery } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { LEAST_POSITION } from './parts'
import type { PortfolioBook, PortfolioBooks } from './portfolioBooks'

export const PORTFOLIO_KEY = ['portfolioV2', 'me'] as const

/** The book that goes with the balance that the player trades from; nothing until that is known. */
export function useActiveUnit(): MarketType | undefined {
  const { marketType } = useActiveBalance()
  return useSettingsQuery().data && marketType
}

/**
 * One of the two books; the active one unless a unit is named. Both come with one read, but there is
 * no data while nobody knows which of them is meant.
 */
export function usePortfolioV2(unit?: MarketType) {
  return useBookView(book => book, unit)
}

/** A part of a book, or what follows from it: the reader redraws only when that changes. */
export function useBookView<View>(view: (book: PortfolioBook) => View, unit?: MarketType) {
  const activeUnit = useActiveUnit()
  const name = unit ?? activeUnit
  return useAccountQuery({ ...booksQuery, select: books => name && view(books[name]) })
}

export function usePortfolioEntry(
  hash: OrderContextHash | undefined,
  unit?: MarketType,
): PortfolioEntry | undefined {
  const { data: book } = usePortfolioV2(unit)
  return hash ? book?.[hash] : undefined
}

export function isHeld({ position = 0 }: PortfolioEntry): boolean {
  return position > LEAST_POSITION
}

/** Both books, as every reader asks for them. */
export const booksQuery = {
  queryKey: PORTFOLIO_KEY,
  queryFn: readBooks,
  staleTime: 15_000,
}

/** A card grows by what the player has in its game. */
export function readBooksAhead(queryClient: QueryClient): Promise<void> {
  return queryClient.prefetchQuery(booksQuery)
}

async function readBooks(): Promise<PortfolioBooks> {
  const { portfolio = {}, portfolio_free = {} } = await getPortfolioV2()
  return { FOR_MONEY: portfolio, FREE: portfolio_free }
}
