import type { ContestType, MarketDefinition, PortfolioEntry } from '@quorvex/api'
import { gameStatus, normalizeForSearch } from '@quorvex/exchange/schedule'
import { formatStartTime, useNow } from '@quorvex/frame/dates'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useWatchPrices } from '@quorvex/frame/realtime'
import { gameKey, gameTitleFrom, type PortfolioEventInfo, useEventsForPortfolio } from './gameInfo'
import { groupBy } from './groupBy'
import { type HoldingTotals, totalsOf } from './totals'

/** The player's positions and open orders in one contest. */
export type PortfolioGroup = HoldingTotals & {
  key: string
  eventId: string
  eventType: ContestType
  title: string
  /** The start time, or "Final", "Postponed" or "Cancelled". */
  subtitle?: string
  scheduledAt?: string
  live: boolean
  markets: PortfolioMarketGroup[]
  entries: PortfolioEntry[]
}

export type PortfolioMarketGroup = HoldingTotals & {
  marketId: string
  label: string
  entries: PortfolioEntry[]
}

/** Groups the entries by contest. Also keeps their live prices current while the caller is mounted. */
export function usePortfolioGroups(entries: PortfolioEntry[]): PortfolioGroup[] {
  useWatchPrices(entries.map(entry => entry.order_context_hash))
  return groupEntries(entries, useEventsForPortfolio(entries), useMarketDefsMap(), useNow())
}

/** Groups the entries by contest. Contests with open orders come first, then those with the largest stakes. */
export function groupEntries(
  entries: PortfolioEntry[],
  events: Map<string, PortfolioEventInfo>,
  definitions: Map<string, MarketDefinition>,
  now?: number,
): PortfolioGroup[] {
  return groupBy(entries, gameKey)
    .map(([key, ofContest]) => contestGroup(key, ofContest, events.get(key), definitions, now))
    .sort(
      (one, other) =>
        Number(other.openOrders > 0) - Number(one.openOrders > 0) ||
        other.invested - one.invested ||
        other.working - one.working,
    )
}

function contestGroup(
  key: string,
  entries: PortfolioEntry[],
  info: PortfolioEventInfo | undefined,
  definitions: Map<string, MarketDefinition>,
  now: number | undefined,
): PortfolioGroup {
  const eventId = key.slice(key.indexOf(':') + 1)
  const marketName = (id: string) => definitions.get(id)?.description ?? `Market ${id}`
  const status = gameStatus(info && { event_id: info.id, status: info.status })
  return {
    ...totalsOf(entries),
    key,
    eventId,
    eventType: entries[0]?.event_type ?? 'team',
    title: gameTitleFrom(info, eventId),
    subtitle: status.closedReason ?? (info?.scheduled && formatStartTime(info.scheduled, now)),
    scheduledAt: info?.scheduled,
    live: status.live,
    entries,
    markets: groupBy(entries, ({ market_id = '' }) => String(market_id))
      .map(([marketId, ofMarket]) => ({
        ...totalsOf(ofMarket),
        marketId,
        label: marketName(marketId),
        entries: ofMarket,
      }))
      .sort((one, other) => other.invested - one.invested || one.label.localeCompare(other.label)),
  }
}

/**
 * Returns the entries that match the search. If the name of a contest or a market matches, all of its entries
 * do.
 */
export function filterGroups(groups: PortfolioGroup[], search: string): PortfolioGroup[] {
  const wanted = normalizeForSearch(search.trim())
  if (!wanted) return groups
  const matches = (text: string | undefined) => normalizeForSearch(text).includes(wanted)

  return groups.flatMap(group => {
    if (matches(group.title) || matches(group.subtitle)) return group
    const markets = group.markets.flatMap(market => {
      if (matches(market.label)) return market
      const entries = market.entries.filter(({ title }) => matches(title))
      return entries.length > 0 ? { ...market, entries } : []
    })
    return markets.length > 0 ? { ...group, markets } : []
  })
}

/** Finds the contest with the id `focus`, or the one that contains the outcome with this key. */
export function focusedGroup(groups: PortfolioGroup[], focus: string | undefined) {
  if (!focus) return undefined
  return (
    groups.find(({ eventId }) => eventId === focus) ??
    groups.find(({ entries }) => entries.some(entry => entry.order_context_hash === focus))
  )
}
