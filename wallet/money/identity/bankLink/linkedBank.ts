import type { PaymentAccount } from '@quorvex/api'
import { isBank } from '@quorvex/wallet/core'

/** The bank account that a finished link has left. */
export function linkedBankOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(
    account =>
      isBank(account) && account.status === 'active' && Boolean(account.account_label?.trim()),
  )
}

/** Stands for the bank until one is linked; a link begins there. */
export function placeholderOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(account => account.ibt_placeholder)
}
