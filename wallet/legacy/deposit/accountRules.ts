import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { methodOf, permissionFor, sortByDefault } from '@quorvex/wallet/core'

/** Returns the accounts that can pay for a deposit, the default one first. None until settings are loaded. */
export function getEligibleAccounts(
  accounts: PaymentAccount[],
  settings?: WalletSettings,
): PaymentAccount[] {
  if (!settings) return []
  return sortByDefault(
    accounts.filter(account => {
      const { ibt_placeholder, status } = account
      const permission = permissionFor(account)
      return (
        (status === 'active' || status === 'redirect') &&
        !methodOf(account)?.isBalance &&
        !ibt_placeholder &&
        (!permission || settings[permission.setting] === true)
      )
    }),
  )
}
