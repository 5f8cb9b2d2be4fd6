import type { PortfolioEntry, RestingOrder } from '@quorvex/api'
import { formatContractCount, formatContracts, priceInCents } from '@quorvex/exchange/money'
import { formatMoney } from '@quorvex/ui'
import { MIN_POSITION } from '../orderRules'

/** The difference between two versions of an outcome's portfolio entry. */
export type EntryChange =
  | { kind: 'filled'; contracts: number; price: number }
  | { kind: 'closed'; contracts: number; proceeds: number }
  | { kind: 'gone'; orders: number }

type MaybeEntry = PortfolioEntry | null | undefined

/**
 * Returns the difference that the player should know about, if any. An order that fills completely also ends,
 * but only the fill is returned.
 */
export function describeChange(previous: MaybeEntry, next: MaybeEntry): EntryChange | undefined {
  const gained = (next?.position ?? 0) - (previous?.position ?? 0)
  if (gained > MIN_POSITION) {
    const paid = (next?.invested ?? 0) - (previous?.invested ?? 0)
    // `position_price` is the average of the whole position, which may include earlier fills.
    const price = paid > 0 ? paid / gained : (next?.position_price ?? 0)
    return { kind: 'filled', contracts: gained, price }
  }
  // A position also disappears when its game settles, which isn't a sale.
  const mayBeSold = next || previous?.resting_sell_orders?.length
  if (-gained > MIN_POSITION && mayBeSold) {
    const proceeds = (next?.cash_from_sales ?? 0) - (previous?.cash_from_sales ?? 0)
    return { kind: 'closed', contracts: -gained, proceeds }
  }
  const ended = restingOf(previous).length - restingOf(next).length
  return ended > 0 ? { kind: 'gone', orders: ended } : undefined
}

/** Returns the id of the order that caused the change, as far as the entries show it. */
export function orderIdFor(
  change: EntryChange,
  previous: MaybeEntry,
  next: MaybeEntry,
): string | undefined {
  const fills = next?.positions ?? []
  const found = change.kind === 'filled' ? newFill(previous, fills) : endedOrder(previous, next)
  const orderId = found ?? fills[0]?.order_id
  return orderId === undefined ? undefined : String(orderId)
}

function newFill(previous: MaybeEntry, fills: NonNullable<PortfolioEntry['positions']>) {
  const known = new Set(previous?.positions?.map(({ position_id }) => String(position_id)))
  return fills.find(({ position_id }) => !known.has(String(position_id)))?.order_id
}

function endedOrder(previous: MaybeEntry, next: MaybeEntry) {
  const working = new Set(restingOf(next).map(({ order_id }) => String(order_id)))
  return restingOf(previous).find(({ order_id }) => !working.has(String(order_id)))?.order_id
}

function restingOf(entry: MaybeEntry): RestingOrder[] {
  const { resting_buy_orders: buys = [], resting_sell_orders: sales = [] } = entry ?? {}
  return [...buys, ...sales]
}

/** Returns the text of the toast. Its price is in cents, whichever odds format the player has chosen. */
export function toastTextFor(change: EntryChange, title: string): string {
  if (change.kind === 'gone') {
    return change.orders === 1
      ? `Order no longer working · ${title}`
      : `${change.orders} orders no longer working · ${title}`
  }
  if (change.kind === 'filled') {
    return `Filled · ${title} — ${formatContractCount(change.contracts)} @ ${priceInCents(change.price)}¢`
  }
  const sold = `Sold · ${title} — ${formatContracts(change.contracts)}`
  return change.proceeds > 0 ? `${sold} for ${formatMoney(change.proceeds)}` : sold
}
