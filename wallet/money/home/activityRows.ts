import { toSingleLine, type WalletOrdersPage } from '@quorvex/api'

export type WalletActivityRow = {
  item_order_id: string
  description: string
  total_amount: number
  status: string
  create_datetime: string
}

/** Returns one row per order. Pages overlap when an order is added between two fetches. */
export function flattenActivity(pages: WalletOrdersPage[] = []): WalletActivityRow[] {
  const rows = new Map<string, WalletActivityRow>()
  for (const order of pages.flatMap(page => page.item_orders ?? [])) {
    const id = String(order.item_order_id)
    if (rows.has(id)) continue
    rows.set(id, {
      item_order_id: id,
      // It may contain a contest's title, which another player has written, with line breaks.
      description: toSingleLine(order.description ?? '') || 'Wallet transaction',
      total_amount: order.total_amount ?? 0,
      status: String(order.status ?? ''),
      create_datetime: order.create_datetime,
    })
  }
  return [...rows.values()]
}
