import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { holdingsOf, netResult } from '../core/holdings'
import { fullTitle } from '../core/markets/outcomes'
import { fromHundredths } from '../core/money'
import { type BuyOrder, type Entry, exchangeIn, type Order, type SettledEntry } from '../state'

/**
 * A purchase with real money that other players may see. Challenges aren't included, because they are private
 * to their two players.
 */
export type PublicPurchase = {
  order_id: string
  at: number
  contest: Contest
  title: string
  /** In dollars. */
  amount: number
}

export function publicPurchasesOf(
  world: World,
  player_id: string,
  since: number,
): PublicPurchase[] {
  const { entries, history } = exchangeIn(world)
  const running = [...(entries.get(player_id)?.values() ?? [])]
  const settled = (history.get(player_id) ?? []).filter(entry => entry.settled.at >= since)
  return [...running, ...settled]
    .filter(({ market_type }) => market_type === 'FOR_MONEY')
    .flatMap(entry => entry.orders.filter(isFilledBuy))
    .map(({ order_id, outcome, spent, events }) => ({
      order_id,
      at: events.find(({ kind }) => kind === 'filled')?.at ?? 0,
      contest: outcome.pair.contest,
      title: fullTitle(outcome),
      amount: fromHundredths(spent),
    }))
    .filter(({ at }) => at >= since)
}

function isFilledBuy(order: Order): order is BuyOrder {
  return order.kind === 'buy' && order.spent > 0 && !order.opponent
}

export function ownerOfOrder(world: World, order_id: string): string | undefined {
  return exchangeIn(world).orders.get(order_id)?.owner
}

/**
 * Returns how successful a player was with real money. Rates are null if there is nothing to calculate them
 * from. Draws, and positions sold before the result, count as neither won nor lost.
 */
export function trackRecord(world: World, player_id: string) {
  const settled = (exchangeIn(world).history.get(player_id) ?? []).filter(
    entry => entry.market_type === 'FOR_MONEY' && purchaseOf(entry).paid > 0,
  )
  const decided = settled.filter(
    entry => entry.settled.result !== 'draw' && holdingsOf(entry).some(({ units }) => units > 0),
  )
  const wins = decided.filter(entry => entry.settled.result === 'win').length
  const paid = settled.reduce((sum, entry) => sum + purchaseOf(entry).paid, 0)
  const net = settled.reduce((sum, entry) => sum + netResult(entry), 0)
  return {
    settled_positions: settled.length,
    win_rate: decided.length > 0 ? wins / decided.length : null,
    roi: paid > 0 ? net / paid : null,
    calibration: calibrationOf(settled),
  }
}

/** Returns how much more often the player's picks came true than their prices suggested. */
function calibrationOf(settled: SettledEntry[]): number | null {
  const decided = settled.filter(entry => entry.settled.result !== 'draw')
  if (decided.length === 0) return null
  const differences = decided.map(entry => {
    const { paid, units } = purchaseOf(entry)
    return (entry.settled.result === 'win' ? 1 : 0) - paid / units
  })
  return differences.reduce((sum, difference) => sum + difference, 0) / decided.length
}

/**
 * Returns how many units of an outcome were ever bought, and for how many cents. A unit pays one cent if
 * the outcome wins, so `paid / units` is the average price.
 */
function purchaseOf({ orders }: Entry) {
  const purchase = { paid: 0, units: 0 }
  for (const { events } of orders) {
    for (const { kind, amount = 0, units = 0 } of events) {
      if (kind !== 'filled') continue
      purchase.paid += amount
      purchase.units += units
    }
  }
  return purchase
}
