import type { PaymentAccount } from '@quorvex/api'
import { isBank } from '@quorvex/wallet/core'

/** Returns the bank account that a completed link has created. */
export function linkedBankOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(
    account =>
      isBank(account) && account.status === 'active' && Boolean(account.account_label?.trim()),
  )
}

/** Returns the placeholder account that the service provides for the next bank link. */
export function placeholderOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(account => account.ibt_placeholder)
}
