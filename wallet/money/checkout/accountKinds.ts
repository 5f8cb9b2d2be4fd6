/*
 * Gives the short display name for an account's type, such as Bank for ach.
 */
import type { PaymentAccount, PaymentAccountType } from '@quorvex/api'

const KINDS: Record<PaymentAccountType, string> = {
  ach: 'Bank',
  card: 'Card',
  paypal: 'PayPal',
  crypto: 'Crypto',
  quorvex: 'Wallet',
}

export function kindOf({ account_type }: PaymentAccount): string {
  return KINDS[account_type]
}
