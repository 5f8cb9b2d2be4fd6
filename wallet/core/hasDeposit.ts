/*
 * Joins a page's orders to its transactions by ID, looking for one item among the orders whose
 * payment counts.
 */
import type { CatalogItem, WalletOrdersPage } from '@quorvex/api'

const PAID_STATUSES = ['posted', 'settled', 'pending']

/** Whether a page of orders contains a deposit that hasn't failed. */
export function hasDeposit(page: WalletOrdersPage, { item_id }: CatalogItem): boolean {
  // Both sides become strings, so 7 and '7' match. Without transactions the set is empty, and the
  // result is false.
  const paid = new Set(
    page.transactions
      ?.filter(({ status }) => PAID_STATUSES.includes(status))
      .map(({ transaction_id }) => String(transaction_id)),
  )
  return Boolean(
    page.item_orders?.some(
      order =>
        order.transaction_id !== undefined &&
        paid.has(String(order.transaction_id)) &&
        order.items.some(line => String(line.item_id) === String(item_id)),
    ),
  )
}
