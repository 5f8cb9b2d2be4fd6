import type { PaymentAccount } from '@quorvex/api'

/** The bank account that a finished link has left. */
export function linkedBankOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(
    ({ account_type, account_label, ibt_placeholder, status }) =>
      account_type === 'ach' && !ibt_placeholder && status === 'active' && account_label?.trim(),
  )
}

/** Stands for the bank until one is linked; a link begins there. */
export function placeholderOf(accounts: PaymentAccount[] = []): PaymentAccount | undefined {
  return accounts.find(account => account.ibt_placeholder)
}
