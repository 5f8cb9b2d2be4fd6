import type { Id, MarketType, OrderContextHash } from '@quorvex/api'
import { type PortfolioBook, useBookView } from '@quorvex/exchange/books'
import { tradedEntries } from './entries'
import { groupBy } from './groupBy'
import { type HoldingTotals, totalsOf } from './totals'

/** What a player has in one contest: in all, and by outcome. */
export type GameHoldings = {
  total?: HoldingTotals
  byHash: Record<OrderContextHash, HoldingTotals>
}

const NOTHING: GameHoldings = { byHash: {} }

/** Of the active book, unless a unit is named. */
export function useGameHoldings(contestId: Id | undefined, unit?: MarketType): GameHoldings {
  const { data } = useBookView(book => holdingsIn(book).get(String(contestId)), unit)
  return data ?? NOTHING
}

/** A board asks for each of its games: the book is gone through once for all of them. */
const known = new WeakMap<PortfolioBook, Map<string, GameHoldings>>()

function holdingsIn(book: PortfolioBook): Map<string, GameHoldings> {
  const holdings = known.get(book) ?? new Map(addUp(book))
  known.set(book, holdings)
  return holdings
}

function addUp(book: PortfolioBook): [string, GameHoldings][] {
  const contests = groupBy(tradedEntries(book), ({ event_id }) =>
    event_id ? String(event_id) : undefined,
  )
  return contests.map(([contestId, entries]) => {
    const byHash = entries.map(entry => [entry.order_context_hash, totalsOf([entry])])
    return [contestId, { total: totalsOf(entries), byHash: Object.fromEntries(byHash) }]
  })
}
