import type { OrderActivity, OrderActivityEvent } from '@quorvex/api'
import { centsOf, toCents } from '@quorvex/exchange/money'

export type OrderSide = 'buy' | 'sell'

type Ending = 'expired' | 'cancelled'

/** What became of an order that was just sent. */
export type OrderOutcome = {
  /** "working" until it is known; "unknown" when there is nothing to tell but that it was sent. */
  kind: 'working' | 'filled' | 'partial' | 'resting' | 'unfilled' | 'unknown'
  /** What didn't fill waits no more: its time ran out, or it was taken back. */
  ending?: Ending
  /** Dollars bought, or the cash that a sale brought in. */
  filledAmount: number
  /** What still waits: dollars of a buy, contracts of a sale. */
  restingAmount: number
  /** From here on only with fills: these, */
  fills?: OrderActivityEvent[]
  /** their average price, */
  filledPriceCents?: number
  /** the contracts that were sold, */
  contractsSold?: number
  /** and what the player now holds of the outcome. */
  contracts?: number
  potentialWinnings?: number
  positionPriceCents?: number
}

type Following = {
  orderId: string | undefined
  side: OrderSide
  /** Long enough for a market order to have filled. */
  hasSettled: boolean
  hasTimedOut: boolean
}

export function outcomeOf(
  activity: OrderActivity | undefined,
  { orderId, side, hasSettled, hasTimedOut }: Following,
): OrderOutcome {
  const fills = fillsOf(activity, orderId, side)
  const restingAmount = restingOf(activity, orderId, side)
  const filledAmount = sum(fills, ({ amount = 0 }) => amount)
  const ending = endingOf(activity, orderId, side)

  if (filledAmount > 0) {
    const { contracts, potential_winnings, position_price } = activity?.entry ?? {}
    const contractsFilled = sum(fills, ({ amount = 0, price = 0 }) => amount / price)
    return {
      kind: restingAmount > 0 || ending ? 'partial' : 'filled',
      ending,
      filledAmount: toCents(filledAmount),
      restingAmount,
      fills,
      filledPriceCents: centsOf(filledAmount / contractsFilled),
      contractsSold: side === 'sell' ? sum(fills, fill => fill.contracts ?? 0) : undefined,
      contracts: contracts || undefined,
      potentialWinnings: potential_winnings || undefined,
      positionPriceCents: position_price && centsOf(position_price),
    }
  }
  if (ending) return { ...nothingFilled('unfilled'), ending }
  if (hasSettled && restingAmount > 0) return nothingFilled('resting', restingAmount)
  return nothingFilled(hasTimedOut ? 'unknown' : 'working')
}

/** Nothing more will happen to the order. */
export function hasEnded(
  activity: OrderActivity | undefined,
  orderId: string | undefined,
  side: OrderSide,
): boolean {
  if (endingOf(activity, orderId, side)) return true
  const isFilled = fillsOf(activity, orderId, side).length > 0
  return isFilled && restingOf(activity, orderId, side) === 0
}

/** A position's activity lists all of its sales; a buy's lists only that buy. */
function fillsOf(
  activity: OrderActivity | undefined,
  orderId: string | undefined,
  side: OrderSide,
) {
  const events = activity?.activity ?? []
  return side === 'buy'
    ? events.filter(({ kind }) => kind === 'filled')
    : events.filter(event => event.kind === 'sale_filled' && String(event.order_id) === orderId)
}

function restingOf(
  activity: OrderActivity | undefined,
  orderId: string | undefined,
  side: OrderSide,
): number {
  // An order that has ended still names the part that was never filled.
  if (endingOf(activity, orderId, side)) return 0
  if (side === 'buy') return activity?.order?.open_amt ?? 0
  const sales = activity?.entry?.resting_sell_orders ?? []
  return sales.find(({ order_id }) => String(order_id) === orderId)?.open_amt ?? 0
}

/** How an order ended that has not filled in full. */
function endingOf(
  activity: OrderActivity | undefined,
  orderId: string | undefined,
  side: OrderSide,
): Ending | undefined {
  if (side === 'buy') {
    const { status, cancel_type } = activity?.order ?? {}
    if (status !== 'cancelled') return undefined
    return cancel_type === 'expired' ? 'expired' : 'cancelled'
  }
  const events = activity?.activity?.filter(({ order_id }) => String(order_id) === orderId) ?? []
  if (events.some(({ kind }) => kind === 'sale_expired')) return 'expired'
  return events.some(({ kind }) => kind === 'sale_cancelled') ? 'cancelled' : undefined
}

function nothingFilled(kind: OrderOutcome['kind'], restingAmount = 0): OrderOutcome {
  return { kind, filledAmount: 0, restingAmount }
}

function sum<Item>(items: Item[], amountOf: (item: Item) => number): number {
  return items.reduce((total, item) => total + amountOf(item), 0)
}
