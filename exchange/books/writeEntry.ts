import type { MarketType, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import type { QueryClient } from '@tanstack/react-query'
import type { PortfolioBooks } from './portfolioBooks'
import { PORTFOLIO_KEY } from './usePortfolio'

/** For this long the service's push may still repeat the answer to an own action. */
const ECHO_MS = 6_000

/** When the player's own actions last changed an outcome. */
const ownWrites = new Map<OrderContextHash, number>()

/** Whether a push that comes now tells of the player's own action, which is no news to them. */
export function isEcho(hash: OrderContextHash): boolean {
  const writtenAt = ownWrites.get(hash)
  if (writtenAt === undefined) return false
  if (Date.now() - writtenAt <= ECHO_MS) return true
  ownWrites.delete(hash)
  return false
}

/**
 * Writes the answer to the player's own action into the books, without a toast. Null means that the
 * outcome has left its book, which only `unit` can name then. A push or another answer may have been
 * newer: after each such write the books are read again.
 */
export function patchEntry(
  queryClient: QueryClient,
  hash: OrderContextHash,
  entry: PortfolioEntry | null,
  unit?: MarketType,
) {
  ownWrites.set(hash, Date.now())
  writeEntry(queryClient, hash, entry, unit)
}

/** The book that a change goes to: an entry names its own. */
export function bookOf(entry: PortfolioEntry | null, unit: MarketType = 'FOR_MONEY'): MarketType {
  if (!entry) return unit
  return entry.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY'
}

/**
 * Replaces one entry where it stands, or takes it out. The other book stays the same object: its readers rest. Books that
 * haven't been read stay unread: one entry would pass for all that the player has.
 */
export function writeEntry(
  queryClient: QueryClient,
  hash: OrderContextHash,
  entry: PortfolioEntry | null,
  unit?: MarketType,
) {
  const before = queryClient.getQueryState<PortfolioBooks>(PORTFOLIO_KEY)
  const books = before?.data
  if (!books) return
  const name = bookOf(entry, unit)
  const { [hash]: _gone, ...others } = books[name]
  queryClient.setQueryData<PortfolioBooks>(
    PORTFOLIO_KEY,
    { ...books, [name]: entry ? { ...books[name], [hash]: entry } : others },
    // The other entries are as old as they were.
    { updatedAt: before.isInvalidated ? 0 : before.dataUpdatedAt },
  )
}
