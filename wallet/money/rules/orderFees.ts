import type { CatalogItem, PaymentAccount } from '@quorvex/api'
import { nearestCent } from './amounts'

/** Returns the higher of the item's fee rate and the account's. They are never added up. */
export function getEffectiveFeeRate(item: CatalogItem, account: PaymentAccount): number {
  if (item.no_fees) return 0
  return Math.max(item.processing_fee ?? 0, account.transaction_fee ?? 0)
}

export function calculateFee(amount: number, feeRate: number): number {
  return nearestCent(feeRate * amount)
}

export function calculateTotal(amount: number, fee: number): number {
  return nearestCent(amount + fee)
}
