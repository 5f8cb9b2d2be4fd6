import type { PortfolioEntry } from '@quorvex/api'
import { isHeld } from '@quorvex/exchange/books'
import { roundToCents } from '@quorvex/exchange/money'
import { openOrdersOf } from './openOrders'

/** The sums over several portfolio entries. */
export type HoldingTotals = {
  /** Number of outcomes held. */
  positions: number
  /** Number of contracts held. */
  position: number
  invested: number
  /** Dollars that the positions pay if they win. */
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
    toWin: sumOf(entries, ({ potential_winnings }) => potential_winnings),
    openOrders: orders.length,
    working: sumOf(orders, ({ amount }) => amount),
  }
}

function sumOf<Item>(items: Item[], amountOf: (item: Item) => number | undefined): number {
  return roundToCents(items.reduce((sum, item) => sum + (amountOf(item) ?? 0), 0))
}
