/*
 * Orders payment methods for display and builds the texts that name them and mask their numbers.
 */
import type { PaymentAccount } from '@quorvex/api'
import { lastFour } from './formats'
import { methodOf } from './methods'

/** Puts the default method first. The others keep their order. */
export function sortByDefault(accounts: PaymentAccount[]): PaymentAccount[] {
  // Builds a new array, so the caller's list, which may be cached data, isn't reordered.
  return [
    ...accounts.filter(account => account.default_account),
    ...accounts.filter(account => !account.default_account),
  ]
}

export function getAccountDisplayLabel(account: PaymentAccount): string {
  // `||` rather than `??`, so that an empty label also falls through to the next choice.
  return account.account_label || methodOf(account)?.defaultLabel(account) || 'Account'
}

export function formatMaskedNumber(text = ''): string {
  // Empty text stays empty instead of becoming bare asterisks; '123456789' becomes '****6789'.
  return text && `****${lastFour(text)}`
}
