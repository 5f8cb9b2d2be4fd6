import type { Id, MarketType, OrderContextHash } from '@quorvex/api'
import { type PortfolioBook, usePortfolioView } from '@quorvex/exchange/books'
import { tradedEntries } from './entries'
import { groupBy } from './groupBy'
import { type HoldingTotals, totalsOf } from './totals'

/** What the player has in one contest: the total, and the totals by outcome key. */
export type GameHoldings = {
  total?: HoldingTotals
  byHash: Record<OrderContextHash, HoldingTotals>
}

const NO_HOLDINGS: GameHoldings = { byHash: {} }

/** Reads the portfolio book of this market type, by default that of the active balance. */
export function useGameHoldings(contestId: Id | undefined, marketType?: MarketType): GameHoldings {
  const { data } = usePortfolioView(book => holdingsIn(book).get(String(contestId)), marketType)
  return data ?? NO_HOLDINGS
}

/** Cached, because each game on a board needs its holdings. */
const cache = new WeakMap<PortfolioBook, Map<string, GameHoldings>>()

function holdingsIn(book: PortfolioBook): Map<string, GameHoldings> {
  const holdings = cache.get(book) ?? new Map(groupHoldings(book))
  cache.set(book, holdings)
  return holdings
}

function groupHoldings(book: PortfolioBook): [string, GameHoldings][] {
  const contests = groupBy(tradedEntries(book), ({ event_id }) =>
    event_id ? String(event_id) : undefined,
  )
  return contests.map(([contestId, entries]) => {
    const byHash = entries.map(entry => [entry.order_context_hash, totalsOf([entry])])
    return [contestId, { total: totalsOf(entries), byHash: Object.fromEntries(byHash) }]
  })
}
