import type { PaymentAccount, PaymentAccountType, WalletSettings } from '@quorvex/api'
import { lastFour } from './formats'

/** Payment network that moves the money. Limits and fees are set for each network. */
export type PaymentRail = 'ach' | 'card' | 'paypal' | 'crypto'

type Permission = {
  setting: keyof WalletSettings & `allow_${string}`
  name: string
}

/** The entry of "Add Account" for a kind of payment method. `type` identifies the entry. */
type Adding = {
  type: 'ibt' | 'card' | 'crypto'
  title: string
  description: string
  /** Fee rate in the record that is sent to add one: 0.045 is 4.5 %. */
  fee: number
}

/** Everything that depends on the kind of a payment method, except its icon, which is in `wallet/kit`. */
type MethodFacts = {
  /** Short label for lists of different kinds. */
  word: string
  /** Description below the heading of an account's own page. */
  title: string
  /** Name of an account that has no `account_label`. */
  nameOf: (account: PaymentAccount) => string | undefined
  rail: PaymentRail
  /** Whether it is the player's own balance, which pays for orders but can't be deposited from. */
  isBalance: boolean
  needsAddress: boolean
  /** Whether paying requires the card's security code. */
  needsCode: boolean
  isRemovable: boolean
  /** Position at the checkout: accounts with higher numbers are offered first. */
  likelihood: number
  /** The wallet setting that must be on before the player can pay with it. Linked banks don't need it. */
  permission: Permission | undefined
  adding: Adding | undefined
  /** The provider on whose page the player approves each payment. */
  provider: { name: string; color: string } | undefined
}

const METHODS: Record<PaymentAccountType, MethodFacts> = {
  ach: {
    word: 'Bank',
    title: 'Bank Account',
    nameOf: ({ ach_detail: bank }) =>
      bank && `${bank.bank_name || 'Bank'} ****${lastFour(bank.masked_account_number)}`,
    rail: 'ach',
    isBalance: false,
    needsAddress: true,
    needsCode: false,
    isRemovable: true,
    likelihood: 0,
    permission: { setting: 'allow_manual_ach', name: 'manual ACH' },
    adding: {
      type: 'ibt',
      title: 'Instant Bank Transfer',
      description: 'Link your bank securely via Plaid. Fastest setup.',
      fee: 0,
    },
    provider: undefined,
  },
  card: {
    word: 'Card',
    title: 'Card',
    nameOf: ({ card_detail: card }) =>
      card && `${card.card_brand || 'Card'} ****${lastFour(card.masked_card_number)}`,
    rail: 'card',
    isBalance: false,
    needsAddress: true,
    needsCode: true,
    isRemovable: true,
    likelihood: -1,
    permission: { setting: 'allow_cards', name: 'card' },
    adding: {
      type: 'card',
      title: 'Credit / Debit Card',
      description: 'Add a Visa, Mastercard, Amex, or Discover card.',
      fee: 0.045,
    },
    provider: undefined,
  },
  crypto: {
    word: 'Crypto',
    title: 'Crypto',
    nameOf: ({ crypto_detail }) => {
      if (!crypto_detail) return 'Crypto'
      const { chain = '', masked_address = '' } = crypto_detail
      return `USDC on ${chain.charAt(0).toUpperCase()}${chain.slice(1)} ${masked_address}`
    },
    rail: 'crypto',
    isBalance: false,
    needsAddress: true,
    needsCode: false,
    isRemovable: true,
    likelihood: 0,
    permission: { setting: 'allow_crypto', name: 'crypto' },
    adding: {
      type: 'crypto',
      title: 'Cryptocurrency',
      description: 'Deposit USDC stablecoin from any wallet. Near-instant on L2 networks.',
      fee: 0,
    },
    provider: undefined,
  },
  paypal: {
    word: 'PayPal',
    title: 'PayPal',
    nameOf: () => 'PayPal',
    rail: 'paypal',
    isBalance: false,
    needsAddress: false,
    needsCode: false,
    isRemovable: false,
    likelihood: -2,
    permission: { setting: 'allow_paypal', name: 'PayPal' },
    adding: undefined,
    provider: { name: 'PayPal', color: '#0070ba' },
  },
  quorvex: {
    word: 'Wallet',
    title: 'Quorvex Wallet',
    nameOf: () => 'Quorvex Wallet',
    rail: 'card',
    isBalance: true,
    needsAddress: true,
    needsCode: false,
    isRemovable: false,
    likelihood: 0,
    permission: undefined,
    adding: undefined,
    provider: undefined,
  },
}

/** Returns undefined for kinds that this version of the app doesn't know. */
export function methodOf(account?: Pick<PaymentAccount, 'account_type'>): MethodFacts | undefined {
  return account && Object.hasOwn(METHODS, account.account_type)
    ? METHODS[account.account_type]
    : undefined
}

/** Returns a short label, such as "Bank" or "Card". */
export function kindOf(account: PaymentAccount): string {
  return methodOf(account)?.word ?? METHODS.quorvex.word
}

export function isBank({ account_type, ibt_placeholder }: PaymentAccount): boolean {
  return account_type === 'ach' && !ibt_placeholder
}

/** Whether the bank was linked on the provider's page. Otherwise the player has typed in its numbers. */
export function isLinkedBank({ account_type, ach_detail }: PaymentAccount): boolean {
  return account_type === 'ach' && ach_detail?.ach_type === 'ibf'
}

export function permissionFor(account: PaymentAccount): Permission | undefined {
  return isLinkedBank(account) ? undefined : methodOf(account)?.permission
}

export type NewMethodType = Adding['type']

export const ADDABLE_METHODS = Object.entries(METHODS).flatMap(
  ([account_type, { adding, permission }]) =>
    adding ? [{ account_type: account_type as PaymentAccountType, permission, ...adding }] : [],
)

export function newMethodFee(account_type: PaymentAccountType): number {
  return METHODS[account_type].adding?.fee ?? 0
}
