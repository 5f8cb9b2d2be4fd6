import type { PaymentAccount } from '@quorvex/api'
import { methodOf } from '@quorvex/wallet/core'

/** Leaves out the player's own balance, and the placeholder account with which a new bank link starts. */
export function paymentMethods(accounts: PaymentAccount[]): PaymentAccount[] {
  return accounts.filter(account => !account.ibt_placeholder && !methodOf(account)?.isBalance)
}

/** Returns the picked account, or else the default one, or else the first. */
export function pickAccount(
  accounts: PaymentAccount[],
  pickedId: string | undefined,
): PaymentAccount | undefined {
  return (
    accounts.find(({ account_id }) => String(account_id) === String(pickedId)) ??
    accounts.find(({ default_account }) => default_account) ??
    accounts[0]
  )
}
