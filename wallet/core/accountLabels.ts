import type { PaymentAccount } from '@quorvex/api'
import { lastFour } from './formats'
import { methodOf } from './methods'

/** The default method first; otherwise the order stays. */
export function sortByDefault(accounts: PaymentAccount[]): PaymentAccount[] {
  return [
    ...accounts.filter(account => account.default_account),
    ...accounts.filter(account => !account.default_account),
  ]
}

export function getAccountDisplayLabel(account: PaymentAccount): string {
  return account.account_label || methodOf(account)?.nameOf(account) || 'Account'
}

export function formatMaskedNumber(text = ''): string {
  return text && `****${lastFour(text)}`
}
