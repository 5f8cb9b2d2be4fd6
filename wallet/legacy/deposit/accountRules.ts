import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { sortByDefault } from '@quorvex/wallet/core'

type Permission = {
  setting: 'allow_cards' | 'allow_crypto' | 'allow_manual_ach' | 'allow_paypal'
  name: string
}

/** What the wallet must allow before this account may pay. Banks linked at the provider always may. */
export function permissionFor(account: PaymentAccount): Permission | undefined {
  const { account_type, ach_detail } = account
  if (account_type === 'card') return { setting: 'allow_cards', name: 'card' }
  if (account_type === 'paypal') return { setting: 'allow_paypal', name: 'PayPal' }
  if (account_type === 'crypto') return { setting: 'allow_crypto', name: 'crypto' }
  if (account_type === 'ach' && ach_detail?.ach_type === 'manual') {
    return { setting: 'allow_manual_ach', name: 'manual ACH' }
  }
}

/** The accounts that may fund a deposit, the default one first. None before the settings are known. */
export function getEligibleAccounts(
  accounts: PaymentAccount[],
  settings?: WalletSettings,
): PaymentAccount[] {
  if (!settings) return []
  return sortByDefault(
    accounts.filter(account => {
      const { account_type, ibt_placeholder, status } = account
      const permission = permissionFor(account)
      return (
        (status === 'active' || status === 'redirect') &&
        account_type !== 'quorvex' &&
        !ibt_placeholder &&
        (!permission || settings[permission.setting] === true)
      )
    }),
  )
}
