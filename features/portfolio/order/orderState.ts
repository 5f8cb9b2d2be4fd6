import type { ActivityOrder, OrderActivity, OrderActivityEvent, RestingOrder } from '@quorvex/api'
import { isHeld } from '@quorvex/exchange/books'
import { isSellable, sellablePart } from '@quorvex/exchange/orders'
import { gameStatus } from '@quorvex/exchange/schedule'
import type { EvidenceKey } from '@quorvex/features/guidance'
import type { BadgeProps } from '@quorvex/ui'

/** Smaller amounts are rounding errors. */
const MIN_OPEN = 0.005

export function isOpenAmount(amount: number | undefined): boolean {
  return amount !== undefined && amount > MIN_OPEN
}

/** The status of an order, and of the position that it has bought. */
export type OrderState = {
  isChallenge: boolean
  /** A part of the order still rests on the book. */
  isOpen: boolean
  /** The opponent hasn't responded to the challenge yet. */
  isPendingChallenge: boolean
  workingSales: RestingOrder[]
  /**
   * How much of the position the player can sell. Contracts from a head-to-head can't be sold, because it
   * runs until the game is over. Undefined while the order is still open, and after the game.
   */
  sale?: 'all' | 'part' | 'locked'
}

export function orderStateOf(
  order: ActivityOrder,
  { entry, contest }: Pick<OrderActivity, 'entry' | 'contest'>,
): OrderState {
  const isChallenge = order.order_type === 'h2h'
  const resting = entry?.resting_buy_orders?.find(
    ({ order_id }) => String(order_id) === String(order.order_id),
  )
  const isOpen = isOpenAmount(resting?.open_amt)
  return {
    isChallenge,
    isOpen,
    isPendingChallenge:
      isChallenge && order.status !== 'cancelled' && !isOpenAmount(order.called_amt),
    workingSales: entry?.resting_sell_orders?.filter(sale => isOpenAmount(sale.open_amt)) ?? [],
    sale: isOpen || isOver(contest) ? undefined : sellableShare(order, entry),
  }
}

export function statusBadge(
  { order_type, status, cancel_type, called_amt }: ActivityOrder,
  isOpen: boolean,
  activity: OrderActivityEvent[],
): BadgeProps {
  const isFilled = isOpenAmount(called_amt)
  const isCancelled = status === 'cancelled'
  if (activity.some(({ kind }) => kind === 'settled')) return { label: 'Settled' }
  if (order_type === 'h2h') {
    if (isCancelled) return { label: endLabel(cancel_type, 'Withdrawn or declined') }
    return isFilled
      ? { label: 'Accepted', tone: 'positive' }
      : { label: 'Waiting on them', tone: 'info' }
  }
  if (isOpen) return { label: 'Working', tone: 'info' }
  if (!isCancelled) return { label: 'Filled', tone: 'positive' }
  return { label: isFilled ? 'Partly filled' : endLabel(cancel_type, 'Cancelled') }
}

function endLabel(cancelType: string | undefined, otherwise: string): string {
  return cancelType === 'expired' ? 'Expired' : otherwise
}

/** Returns the label for the amount that hasn't filled. */
export function remainderLabel(
  order: ActivityOrder,
  { isChallenge, isOpen }: OrderState,
): string | undefined {
  if (!isOpenAmount(order.open_amt)) return undefined
  if (isChallenge) return order.status === 'cancelled' ? 'Never accepted' : 'Waiting on them'
  return isOpen ? 'Still working' : 'Never filled'
}

const EVIDENCE: Record<string, EvidenceKey> = {
  expired: 'order.expired',
  sold: 'position.sold',
  sale: 'position.sold',
  sale_filled: 'position.sold',
  cancelled: 'order.cancelled',
  filled: 'order.filled',
  fill: 'order.filled',
}

/** Returns what the player has experienced with this order, such as a sale. Tips depend on it. */
export function evidenceIn(activity: OrderActivityEvent[]): EvidenceKey[] {
  const found = activity.flatMap(({ type, kind }) => EVIDENCE[type ?? kind] ?? [])
  return [...new Set(found)]
}

function isOver(contest: OrderActivity['contest']): boolean {
  return !!contest && gameStatus({ event_id: contest.contest_id, status: contest.status }).closed
}

function sellableShare(
  { market_type }: ActivityOrder,
  entry: OrderActivity['entry'],
): OrderState['sale'] {
  if (isSellable(entry, market_type)) return sellablePart(entry).hasH2H ? 'part' : 'all'
  const isPractice = (entry?.market_type ?? market_type) === 'FREE'
  const isChallenged = Boolean(entry?.h2h_challenges?.length)
  return entry && !isPractice && isChallenged && isHeld(entry) ? 'locked' : undefined
}
