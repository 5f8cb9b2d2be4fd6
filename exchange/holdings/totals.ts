import type { PortfolioEntry } from '@quorvex/api'
import { isHeld, partsOf } from '@quorvex/exchange/books'
import { gainOf, toCents } from '@quorvex/exchange/money'
import { openOrdersOf } from './openOrders'

/** What several outcomes come to. */
export type HoldingTotals = {
  /** Outcomes held. */
  positions: number
  /** Contracts held. */
  position: number
  invested: number
  /** What of that is held against one player each. */
  inHeadToHeads: number
  toWin: number
  openOrders: number
  /** Dollars in open orders. */
  working: number
}

export function totalsOf(entries: PortfolioEntry[]): HoldingTotals {
  const orders = entries.flatMap(openOrdersOf)
  return {
    positions: entries.filter(isHeld).length,
    position: sumOf(entries, ({ position }) => position),
    invested: sumOf(entries, ({ invested }) => invested),
    inHeadToHeads: sumOf(entries, entry => partsOf(entry).headToHead.stake),
    toWin: sumOf(entries, entry => gainOf(entry.potential_winnings, entry.invested)),
    openOrders: orders.length,
    working: sumOf(orders, ({ amount }) => amount),
  }
}

function sumOf<Item>(items: Item[], amountOf: (item: Item) => number | undefined): number {
  return toCents(items.reduce((sum, item) => sum + (amountOf(item) ?? 0), 0))
}
