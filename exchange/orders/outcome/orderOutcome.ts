import type { OrderActivity, OrderActivityEvent } from '@quorvex/api'
import { priceInCents, roundToCents } from '@quorvex/exchange/money'

export type OrderSide = 'buy' | 'sell'

type Ending = 'expired' | 'cancelled'

/** What has happened to an order since it was sent. */
export type OrderOutcome = {
  /** "working" until the result is known. "unknown" if there is still none after a few seconds. */
  kind: 'working' | 'filled' | 'partial' | 'resting' | 'unfilled' | 'unknown'
  /** Set if the order ended before it filled completely. */
  ending?: Ending
  /** The dollars that a buy order has spent, or that a sale has brought. */
  filledAmount: number
  /** The open part: dollars of a buy order, contracts of a sale. */
  restingAmount: number
  /** This field and those below are only set if there are fills. */
  fills?: OrderActivityEvent[]
  /** The average price of the fills. */
  filledPriceCents?: number
  /** Number of contracts that were sold. */
  contractsSold?: number
  /** Number of contracts of this outcome that the player holds now. */
  contracts?: number
  potentialWinnings?: number
  positionPriceCents?: number
}

type FollowedOrder = {
  orderId: string | undefined
  side: OrderSide
  /** Whether enough time has passed for a market order to fill. */
  hadTimeToFill: boolean
  hasTimedOut: boolean
}

export function outcomeOf(
  activity: OrderActivity | undefined,
  { orderId, side, hadTimeToFill, hasTimedOut }: FollowedOrder,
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
      filledAmount: roundToCents(filledAmount),
      restingAmount,
      fills,
      filledPriceCents: priceInCents(filledAmount / contractsFilled),
      contractsSold: side === 'sell' ? sum(fills, fill => fill.contracts ?? 0) : undefined,
      contracts: contracts || undefined,
      potentialWinnings: potential_winnings || undefined,
      positionPriceCents: position_price && priceInCents(position_price),
    }
  }
  if (ending) return { ...nothingFilled('unfilled'), ending }
  if (hadTimeToFill && restingAmount > 0) return nothingFilled('resting', restingAmount)
  return nothingFilled(hasTimedOut ? 'unknown' : 'working')
}

/** Whether the order has filled completely, expired or been cancelled. */
export function hasEnded(
  activity: OrderActivity | undefined,
  orderId: string | undefined,
  side: OrderSide,
): boolean {
  if (endingOf(activity, orderId, side)) return true
  const isFilled = fillsOf(activity, orderId, side).length > 0
  return isFilled && restingOf(activity, orderId, side) === 0
}

/** Returns the fills of this order. The activity of a sale also lists other sales of the same position. */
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
  // The data of an ended order still contains its unfilled amount.
  if (endingOf(activity, orderId, side)) return 0
  if (side === 'buy') return activity?.order?.open_amt ?? 0
  const sales = activity?.entry?.resting_sell_orders ?? []
  return sales.find(({ order_id }) => String(order_id) === orderId)?.open_amt ?? 0
}

/** Returns how the order ended, if it ended before it filled completely. */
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
