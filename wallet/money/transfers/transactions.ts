import type { CatalogItem, ItemOrder, PaymentTransaction } from '@quorvex/api'

/**
 * Builds a payment for code that uses the wallet as a package. `_item` has no effect. Each call creates a new
 * payment, so building another one for a retry can charge the player twice. The app pays with `runOrder`.
 */
export function buildTransaction(
  order: ItemOrder,
  _item: CatalogItem,
  accountId: string,
  cvv?: string,
): PaymentTransaction {
  return {
    transaction_id: '',
    transaction_type: 'debit',
    account_id: accountId,
    amount: order.total_amount || 0,
    currency: 'USD',
    description: order.description ?? '',
    cvv,
    qv_client_id: generateClientId(),
    player_id: '',
    status: 'pending',
    create_datetime: '',
    last_update_datetime: '',
  }
}

export function generateClientId(): string {
  return `qv_${Date.now()}_${Math.random().toString(36).slice(2, 9)}`
}
