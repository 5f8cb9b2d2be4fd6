import type { PaymentAccount } from '@quorvex/api'

/** The default method first; otherwise the order stays. */
export function sortByDefault(accounts: PaymentAccount[]): PaymentAccount[] {
  return [
    ...accounts.filter(account => account.default_account),
    ...accounts.filter(account => !account.default_account),
  ]
}

export function getAccountDisplayLabel(account: PaymentAccount): string {
  const { account_label, account_type, card_detail, ach_detail, crypto_detail } = account
  if (account_label) return account_label
  if (account_type === 'card' && card_detail) {
    return `${card_detail.card_brand || 'Card'} ****${lastFour(card_detail.masked_card_number)}`
  }
  if (account_type === 'ach' && ach_detail) {
    return `${ach_detail.bank_name || 'Bank'} ****${lastFour(ach_detail.masked_account_number)}`
  }
  if (account_type === 'paypal') return 'PayPal'
  if (account_type === 'quorvex') return 'Quorvex Wallet'
  if (account_type === 'crypto') {
    if (!crypto_detail) return 'Crypto'
    const { chain = '', masked_address = '' } = crypto_detail
    return `USDC on ${chain.charAt(0).toUpperCase()}${chain.slice(1)} ${masked_address}`
  }
  return 'Account'
}

export function formatMaskedNumber(text = ''): string {
  return text && `****${lastFour(text)}`
}

function lastFour(text = ''): string {
  return text.slice(-4)
}
