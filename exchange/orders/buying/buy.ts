/*
 * Defines how a buy is found in the portfolio books. `tracesIn` makes a trace for each buy order
 * in the entry that the trail's unit and hash point to, and `keepSame` then drops those whose
 * amount or opponent differs from the trail.
 */
import { getOrderActivity, type Id, type PortfolioEntry } from '@quorvex/api'
import type { Trace } from '@quorvex/frame/writes'
import {
  isSameAmount,
  isSameId,
  type OutcomeTrail,
  orderKind,
  orderTrace,
  type Placed,
} from '../sending/placed'

type BuyTrail = OutcomeTrail & {
  /** Whom it challenges. */
  opponentId?: Id
}

/** A buy, whether it fills, waits or challenges somebody. */
export const BUY = orderKind<BuyTrail>({
  name: 'buy',
  noun: 'order',
  tracesIn: (books, { hash, unit }) => {
    const entry = books[unit][hash]
    return entry ? buysIn(entry).map(orderId => orderTrace(entry, orderId)) : []
  },
  // The orders are looked up in parallel, and one failed lookup rejects the whole check instead of
  // passing as no match.
  keepSame: async (traces, trail) =>
    (await Promise.all(traces.map(trace => datedIfSame(trace, trail)))).flat(),
})

export function buysIn(entry: PortfolioEntry): string[] {
  const { resting_buy_orders = [], closed_buy_orders = [], positions = [] } = entry
  const sent = entry.h2h_challenges?.filter(({ direction }) => direction !== 'received') ?? []
  const orders = [...resting_buy_orders, ...closed_buy_orders, ...positions, ...sent]
  // An id that occurs in several lists, or as both 7 and "7", is kept once, and rows without an id
  // are dropped.
  return [...new Set(orders.flatMap(({ order_id }) => order_id ?? []).map(String))]
}

/** The books don't tell what an order was when it was placed; its own story does. */
async function datedIfSame(
  trace: Trace<Placed>,
  { amount, opponentId }: BuyTrail,
): Promise<Trace<Placed>[]> {
  const { order, activity = [] } = await getOrderActivity(trace.name)
  const isSame = isSameAmount(order?.initial_amt, amount) && isSameId(order?.h2h_id, opponentId)
  return isSame ? [{ ...trace, at: activity.find(({ kind }) => kind === 'placed')?.at }] : []
}
