import type { ContestType, MarketDefinition, PortfolioEntry } from '@quorvex/api'
import { asSearched, gameStatus } from '@quorvex/exchange/schedule'
import { startText, useNow } from '@quorvex/frame/dates'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useWatchPrices } from '@quorvex/frame/realtime'
import { gameKey, gameTitleFrom, type PortfolioEventInfo, useEventsForPortfolio } from './gameInfo'
import { groupBy } from './groupBy'
import { type HoldingTotals, totalsOf } from './totals'

/** Everything that a player has in one contest. */
export type PortfolioGroup = HoldingTotals & {
  key: string
  eventId: string
  eventType: ContestType
  title: string
  /** When it starts, or that it is over or called off. */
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

/** The entries by contest. Their live prices are asked for as long as they are shown. */
export function usePortfolioGroups(entries: PortfolioEntry[]): PortfolioGroup[] {
  useWatchPrices(entries.map(entry => entry.order_context_hash))
  return groupEntries(entries, useEventsForPortfolio(entries), useMarketDefsMap(), useNow())
}

/** Contests with open orders come first, then those with the most at stake. */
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
    subtitle: status.ending ?? (info?.scheduled && startText(info.scheduled, now)),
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

/** Keeps what matches the search: a contest or market that does is kept whole. */
export function filterGroups(groups: PortfolioGroup[], search: string): PortfolioGroup[] {
  const wanted = asSearched(search.trim())
  if (!wanted) return groups
  const matches = (text: string | undefined) => asSearched(text).includes(wanted)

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

/** The contest that `focus` names by its id, or by the key of an outcome in it. */
export function focusedGroup(groups: PortfolioGroup[], focus: string | undefined) {
  if (!focus) return undefined
  return (
    groups.find(({ eventId }) => eventId === focus) ??
    groups.find(({ entries }) => entries.some(entry => entry.order_context_hash === focus))
  )
}
