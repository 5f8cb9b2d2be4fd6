import type { MarketType, OrderActivity, OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { bringIn, bringInAll } from '@quorvex/frame/freshness'
import type { QueryClient } from '@tanstack/react-query'
import type { PortfolioBooks } from './portfolioBooks'
import { ORDERS_KEY } from './useOrderActivity'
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

/** What one outcome has become. Null means that it has left its book, which only `unit` can name then. */
export type EntryWrite = {
  hash: OrderContextHash
  entry: PortfolioEntry | null
  unit?: MarketType
}

/**
 * Writes the answer to the player's own action into the books and into what is shown of their orders, without a
 * toast: nothing that was sold is offered again. A push or another answer may have been newer: after each such write
 * both are read again.
 */
export function patchEntries(queryClient: QueryClient, changes: EntryWrite[]) {
  for (const { hash } of changes) ownWrites.set(hash, Date.now())
  writeEntries(queryClient, changes)
  bringInAll<OrderActivity>(queryClient, ORDERS_KEY, story => {
    const { entry } = story
    const change = changes.find(
      ({ hash, ...after }) =>
        hash === entry?.order_context_hash && bookOf(after.entry, after.unit) === bookOf(entry),
    )
    return change ? { ...story, entry: change.entry } : story
  })
}

/** The book that a change goes to: an entry names its own. */
export function bookOf(entry: PortfolioEntry | null, unit: MarketType = 'FOR_MONEY'): MarketType {
  if (!entry) return unit
  return entry.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY'
}

/**
 * Replaces entries where they stand, or takes them out. Whatever comes together is one write, for all who read the
 * books reckon anew after each. A book without a change stays the same object: its readers rest. Books that haven't
 * been read stay unread: one entry would pass for all that the player has.
 */
export function writeEntries(queryClient: QueryClient, changes: EntryWrite[]) {
  bringIn<PortfolioBooks>(queryClient, PORTFOLIO_KEY, books => {
    const after = { ...books }
    for (const { hash, entry, unit } of changes) {
      const name = bookOf(entry, unit)
      if (after[name] === books[name]) after[name] = { ...books[name] }
      if (entry) after[name][hash] = entry
      else delete after[name][hash]
    }
    return after
  })
}
