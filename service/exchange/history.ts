import type { World } from '../world'
import { holdingsOf } from './holdings'
import { whole } from './money'
import { settledRecord } from './portfolio'
import type { MarketType, Result, SettledEntry } from './state'

type HistoryQuery = {
  market_type: MarketType
  from: number
  to: number
  /** Where the page before ended. */
  cursor?: number
  limit: number
}

/** What settled within a span of time, the latest first. */
export function historyPage(world: World, player_id: string, query: HistoryQuery) {
  const { from, to, limit, cursor = Number.POSITIVE_INFINITY } = query
  const history = world.exchange.history.get(player_id) ?? []
  const found: { entry: SettledEntry; place: number }[] = []
  // A place in the whole history stays good when more settles between two pages.
  for (let place = Math.min(cursor, history.length) - 1; place >= 0; place--) {
    const entry = history[place]
    if (found.length > limit || !entry || entry.settled.at < from) break
    if (entry.market_type !== query.market_type || entry.settled.at > to) continue
    // Orders alone, none of which ever filled, are no trade.
    if (holdingsOf(entry).every(({ bought }) => bought === 0)) continue
    found.push({ entry, place })
  }
  const page = found.slice(0, limit)
  const has_more = found.length > limit
  return {
    entries: page.map(({ entry }) => settledRecord(world, entry)),
    pagination: { has_more, next_cursor: has_more ? String(page.at(-1)?.place) : null },
  }
}

/** The results of a span of time in one record. */
export function historySummary(world: World, player_id: string, query: HistoryQuery) {
  const { entries } = historyPage(world, player_id, query)
  const total = (dollars: (entry: (typeof entries)[number]) => number) =>
    whole(entries.reduce((sum, entry) => sum + Math.round(dollars(entry) * 100), 0))
  const count = (result: Result) => entries.filter(entry => entry.result_ind === result).length
  const invested = total(entry => entry.invested)
  const returned = total(entry => entry.net_winnings + entry.cash_from_sales)
  return {
    settled: entries.length,
    wins: count('win'),
    losses: count('lose'),
    draws: count('draw'),
    invested,
    returned,
    net: whole(Math.round((returned - invested) * 100)),
  }
}
