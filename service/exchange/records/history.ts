import type { World } from '@quorvex/service/world'
import { holdingsOf } from '../core/holdings'
import { fromHundredths } from '../core/money'
import { type Entry, exchangeIn, type MarketType, type OrderEvent, type Result } from '../state'
import { endedParlay } from './parlayRecords'
import { endedRecord } from './portfolio'

type HistoryQuery = {
  market_type: MarketType
  from: number
  to: number
  /** Where the previous page ended. */
  cursor?: string
  limit: number
}

/** Returns the outcomes and parlays that ended within a time span, latest first. */
export function historyPage(world: World, player_id: string, query: HistoryQuery) {
  const { from, to, limit, cursor, market_type } = query
  const { history, entries, parlays } = exchangeIn(world)
  const traded = [...(history.get(player_id) ?? []), ...(entries.get(player_id)?.values() ?? [])]
    .filter(entry => entry.market_type === market_type)
    .map(entry => ({
      at: endOf(entry),
      key: entry.outcome.key,
      record: (at: number) => endedRecord(world, entry, at),
    }))
  const combined = [...parlays.values()]
    .filter(parlay => parlay.market_type === market_type)
    .flatMap(parlay => {
      const ended = endedParlay(world, parlay, player_id)
      return ended
        ? [{ at: parlay.closed_at, key: ended.order_context_hash, record: () => ended }]
        : []
    })
  const ended = [...traded, ...combined]
    .flatMap(({ at, key, record }) => {
      if (at === undefined || at < from || at > to) return []
      // A cursor made of the time and the outcome stays valid when more trades end between two requests.
      return { position: `${world.clock.iso(at)} ${key}`, record: () => record(at) }
    })
    .filter(({ position }) => cursor === undefined || position < cursor)
    .sort((one, other) => (one.position < other.position ? 1 : -1))
  const page = ended.slice(0, limit)
  const has_more = ended.length > limit
  return {
    entries: page.map(({ record }) => record()),
    pagination: { has_more, next_cursor: has_more ? page.at(-1)?.position : null },
  }
}

/** Returns when the player was done with an outcome: at its settlement, or when everything was sold. */
function endOf(entry: Entry): number | undefined {
  const holdings = holdingsOf(entry)
  // Orders that never filled don't belong in the history.
  if (holdings.every(({ bought }) => bought === 0)) return undefined
  if (holdings.some(({ units }) => units > 0)) return entry.settled?.at
  const sales = entry.orders.flatMap(({ events }) => events.filter(isSale))
  return Math.max(...sales.map(({ at }) => at))
}

function isSale({ kind }: OrderEvent): boolean {
  return kind === 'sale_filled'
}

/** Returns the totals of a time span. */
export function historySummary(world: World, player_id: string, query: HistoryQuery) {
  const { entries } = historyPage(world, player_id, query)
  const total = (dollars: (entry: (typeof entries)[number]) => number) =>
    fromHundredths(entries.reduce((sum, entry) => sum + Math.round(dollars(entry) * 100), 0))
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
    net: fromHundredths(Math.round((returned - invested) * 100)),
  }
}
