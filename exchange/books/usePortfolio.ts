import {
  getPortfolioV2,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { useAccountQuery, useActiveBalance, useSettingsQuery } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'
import { MIN_POSITION } from './orderRules'
import type { PortfolioBook, PortfolioBooks } from './portfolioBooks'

export const PORTFOLIO_KEY = ['portfolioV2', 'me'] as const

/**
 * Returns the market type of the balance that the player trades from, which also selects the portfolio book.
 * Undefined until the settings have loaded.
 */
export function useActiveUnit(): MarketType | undefined {
  const { marketType } = useActiveBalance()
  return useSettingsQuery().data && marketType
}

/**
 * Queries one of the player's two books: the one of this market type, or by default that of the active
 * balance. There is no data until the active balance is known.
 */
export function usePortfolioV2(marketType?: MarketType) {
  return usePortfolioView(book => book, marketType)
}

/**
 * Returns the result of `view` for one of the player's two books. The caller re-renders only when the result
 * changes.
 */
export function usePortfolioView<View>(
  view: (book: PortfolioBook) => View,
  marketType?: MarketType,
) {
  const activeUnit = useActiveUnit()
  const name = marketType ?? activeUnit
  return useAccountQuery({ ...portfolioQuery, select: books => name && view(books[name]) })
}

export function usePortfolioEntry(
  hash: OrderContextHash | undefined,
  marketType?: MarketType,
): PortfolioEntry | undefined {
  const { data: book } = usePortfolioV2(marketType)
  return hash ? book?.[hash] : undefined
}

export function isHeld({ position = 0 }: PortfolioEntry): boolean {
  return position > MIN_POSITION
}

/** The query for both books, which come in one response. */
export const portfolioQuery = {
  queryKey: PORTFOLIO_KEY,
  queryFn: fetchPortfolio,
  staleTime: 15_000,
}

/**
 * Prefetches the portfolio. The cards of games show the player's positions, and would change their height if
 * these came later.
 */
export function prefetchPortfolio(queryClient: QueryClient): Promise<void> {
  return queryClient.prefetchQuery(portfolioQuery)
}

async function fetchPortfolio(): Promise<PortfolioBooks> {
  const { portfolio = {}, portfolio_free = {} } = await getPortfolioV2()
  return { FOR_MONEY: portfolio, FREE: portfolio_free }
}
