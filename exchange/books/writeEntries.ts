import type { MarketType, OrderActivity, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { patchQueries, patchQuery } from '@quorvex/frame/freshness'
import type { QueryClient } from '@tanstack/react-query'
import type { PortfolioBooks } from './portfolioBooks'
import { ORDER_ACTIVITY_KEY } from './useOrderActivity'
import { PORTFOLIO_KEY } from './usePortfolio'

/** How long after an action of the player a push may still repeat its result. */
const ECHO_MS = 6_000

/** For each outcome, when an action of the player last changed it. */
const ownWrites = new Map<OrderContextHash, number>()

/** Whether a push that arrives now repeats the player's own action, so that no toast is needed. */
export function isEcho(hash: OrderContextHash): boolean {
  const writtenAt = ownWrites.get(hash)
  if (writtenAt === undefined) return false
  if (Date.now() - writtenAt <= ECHO_MS) return true
  ownWrites.delete(hash)
  return false
}

/**
 * The new portfolio entry of an outcome. It is null if the player has nothing left there; `marketType` then
 * says in which book.
 */
export type EntryUpdate = {
  hash: OrderContextHash
  entry: PortfolioEntry | null
  marketType?: MarketType
}

/**
 * Applies the response to the player's action to the cached portfolio and order pages, so that these don't
 * offer to sell the same contracts again. No toast reports the change. If a push has already brought newer
 * data, this overwrites it, but the refetch after every action corrects that.
 */
export function patchEntries(queryClient: QueryClient, changes: EntryUpdate[]) {
  for (const { hash } of changes) ownWrites.set(hash, Date.now())
  writeEntries(queryClient, changes)
  patchQueries<OrderActivity>(queryClient, ORDER_ACTIVITY_KEY, activity => {
    const { entry } = activity
    const change = changes.find(
      ({ hash, ...after }) =>
        hash === entry?.order_context_hash &&
        bookOf(after.entry, after.marketType) === bookOf(entry),
    )
    return change ? { ...activity, entry: change.entry } : activity
  })
}

/** Returns the book that a change belongs to. The entry itself says which, if there is one. */
export function bookOf(
  entry: PortfolioEntry | null,
  marketType: MarketType = 'FOR_MONEY',
): MarketType {
  if (!entry) return marketType
  return entry.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY'
}

/**
 * Replaces entries in place, or removes them. All changes are written at once, because everything that reads
 * the portfolio is recomputed after each write. A book without changes stays the same object. If the
 * portfolio hasn't loaded, nothing is written: a single entry would look like the whole portfolio.
 */
export function writeEntries(queryClient: QueryClient, changes: EntryUpdate[]) {
  patchQuery<PortfolioBooks>(queryClient, PORTFOLIO_KEY, books => {
    const after = { ...books }
    for (const { hash, entry, marketType } of changes) {
      const name = bookOf(entry, marketType)
      if (after[name] === books[name]) after[name] = { ...books[name] }
      if (entry) after[name][hash] = entry
      else delete after[name][hash]
    }
    return after
  })
}
