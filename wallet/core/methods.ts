import type { PaymentAccount, PaymentAccountType, WalletSettings } from '@quorvex/api'
import { lastFour } from './formats'

/** The way on which a payment method moves money. */
export type PaymentRail = 'ach' | 'card' | 'paypal' | 'crypto'

type Permission = {
  setting: keyof WalletSettings & `allow_${string}`
  name: string
}

/** How the player adds one. The choice is known as `type` wherever it is restricted. */
type Adding = {
  type: 'ibt' | 'card' | 'crypto'
  title: string
  description: string
  /** The rate with which a new one is sent. */
  fee: number
}

/** What the whole wallet must know of a kind of payment method. Its icon stands in the kit. */
type MethodFacts = {
  /** One word for it, beside others. */
  word: string
  /** What its own page says that it is. */
  title: string
  /** What one is called that has no name of its own. */
  nameOf: (account: PaymentAccount) => string | undefined
  rail: PaymentRail
  /** The player's balance: it pays for things, but moves no money in or out. */
  isBalance: boolean
  needsAddress: boolean
  /** The code on the back of the card. */
  needsCode: boolean
  isRemovable: boolean
  /** The likelier ones are offered first where the player pays. */
  likelihood: number
  /** What the wallet must allow before it may pay. Banks linked at the provider always may. */
  permission: Permission | undefined
  adding: Adding | undefined
  /** Who asks the player to approve each payment, on a page of their own. */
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

/** Nothing for a kind that only a newer service knows. */
export function methodOf(account?: Pick<PaymentAccount, 'account_type'>): MethodFacts | undefined {
  return account && Object.hasOwn(METHODS, account.account_type)
    ? METHODS[account.account_type]
    : undefined
}

/** One word for what an account is. */
export function kindOf(account: PaymentAccount): string {
  return methodOf(account)?.word ?? METHODS.quorvex.word
}

export function isBank({ account_type, ibt_placeholder }: PaymentAccount): boolean {
  return account_type === 'ach' && !ibt_placeholder
}

/** A bank that was linked at its provider, rather than typed in. */
export function isLinkedBank({ account_type, ach_detail }: PaymentAccount): boolean {
  return account_type === 'ach' && ach_detail?.ach_type === 'ibf'
}

export function permissionFor(account: PaymentAccount): Permission | undefined {
  return isLinkedBank(account) ? undefined : methodOf(account)?.permission
}

export type NewMethodType = Adding['type']

/** The kinds that a player can add. */
export const ADDABLE_METHODS = Object.entries(METHODS).flatMap(
  ([account_type, { adding, permission }]) =>
    adding ? [{ account_type: account_type as PaymentAccountType, permission, ...adding }] : [],
)

export function newMethodFee(account_type: PaymentAccountType): number {
  return METHODS[account_type].adding?.fee ?? 0
}
