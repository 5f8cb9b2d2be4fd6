import { PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import type { QueryClient } from '@tanstack/react-query'

/** The player's books as the service has them now. Fails while they can't be read. */
export async function readBooksAnew(queryClient: QueryClient): Promise<PortfolioBooks> {
  await queryClient.refetchQueries({ queryKey: PORTFOLIO_KEY }, { throwOnError: true })
  const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  if (!books) throw new Error('Nobody reads the books')
  return books
}
