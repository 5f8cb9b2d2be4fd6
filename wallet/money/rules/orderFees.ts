import type { CatalogItem, PaymentAccount } from '@quorvex/api'
import { nearestCent } from './amounts'

/** The higher of the item's rate and the account's: they are never added. */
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
