import type { PaymentAccount, PaymentAccountType, WalletSettings } from '@quorvex/api'
import { lastFour } from './formats'

/** Payment network that moves the money. Limits and fees are set for each network. */
export type PaymentRail = 'ach' | 'card' | 'paypal' | 'crypto'

type Permission = {
  setting: keyof WalletSettings & `allow_${string}`
  name: string
}

/** The entry of "Add Account" for a kind of payment method. `type` identifies the entry. */
type AddOption = {
  type: 'ibt' | 'card' | 'crypto'
  title: string
  description: string
  /** Fee rate in the record that is sent to add one: 0.045 is 4.5 %. */
  feeRate: number
}

/** Everything that depends on the kind of a payment method, except its icon, which is in `wallet/kit`. */
type MethodConfig = {
  /** Short label for lists of different kinds. */
  shortLabel: string
  /** Description below the heading of an account's own page. */
  title: string
  /** Name of an account that has no `account_label`. */
  defaultLabel: (account: PaymentAccount) => string | undefined
  rail: PaymentRail
  /** Whether it is the player's own balance, which pays for orders but can't be deposited from. */
  isBalance: boolean
  needsAddress: boolean
  /** Whether paying requires the card's security code. */
  needsCvv: boolean
  isRemovable: boolean
  /** Position at the checkout: accounts with higher numbers are offered first. */
  checkoutPriority: number
  /** The wallet setting that must be on before the player can pay with it. Linked banks don't need it. */
  permission: Permission | undefined
  addOption: AddOption | undefined
  /** The provider on whose page the player approves each payment. */
  provider: { name: string; color: string } | undefined
}

const METHODS: Record<PaymentAccountType, MethodConfig> = {
  ach: {
    shortLabel: 'Bank',
    title: 'Bank Account',
    defaultLabel: ({ ach_detail: bank }) =>
      bank && `${bank.bank_name || 'Bank'} ****${lastFour(bank.masked_account_number)}`,
    rail: 'ach',
    isBalance: false,
    needsAddress: true,
    needsCvv: false,
    isRemovable: true,
    checkoutPriority: 0,
    permission: { setting: 'allow_manual_ach', name: 'manual ACH' },
    addOption: {
      type: 'ibt',
      title: 'Instant Bank Transfer',
      description: 'Link your bank securely via Plaid. Fastest setup.',
      feeRate: 0,
    },
    provider: undefined,
  },
  card: {
    shortLabel: 'Card',
    title: 'Card',
    defaultLabel: ({ card_detail: card }) =>
      card && `${card.card_brand || 'Card'} ****${lastFour(card.masked_card_number)}`,
    rail: 'card',
    isBalance: false,
    needsAddress: true,
    needsCvv: true,
    isRemovable: true,
    checkoutPriority: -1,
    permission: { setting: 'allow_cards', name: 'card' },
    addOption: {
      type: 'card',
      title: 'Credit / Debit Card',
      description: 'Add a Visa, Mastercard, Amex, or Discover card.',
      feeRate: 0.045,
    },
    provider: undefined,
  },
  crypto: {
    shortLabel: 'Crypto',
    title: 'Crypto',
    defaultLabel: ({ crypto_detail }) => {
      if (!crypto_detail) return 'Crypto'
      const { chain = '', masked_address = '' } = crypto_detail
      return `USDC on ${chain.charAt(0).toUpperCase()}${chain.slice(1)} ${masked_address}`
    },
    rail: 'crypto',
    isBalance: false,
    needsAddress: true,
    needsCvv: false,
    isRemovable: true,
    checkoutPriority: 0,
    permission: { setting: 'allow_crypto', name: 'crypto' },
    addOption: {
      type: 'crypto',
      title: 'Cryptocurrency',
      description: 'Deposit USDC stablecoin from any wallet. Near-instant on L2 networks.',
      feeRate: 0,
    },
    provider: undefined,
  },
  paypal: {
    shortLabel: 'PayPal',
    title: 'PayPal',
    defaultLabel: () => 'PayPal',
    rail: 'paypal',
    isBalance: false,
    needsAddress: false,
    needsCvv: false,
    isRemovable: false,
    checkoutPriority: -2,
    permission: { setting: 'allow_paypal', name: 'PayPal' },
    addOption: undefined,
    provider: { name: 'PayPal', color: '#0070ba' },
  },
  quorvex: {
    shortLabel: 'Wallet',
    title: 'Quorvex Wallet',
    defaultLabel: () => 'Quorvex Wallet',
    rail: 'card',
    isBalance: true,
    needsAddress: true,
    needsCvv: false,
    isRemovable: false,
    checkoutPriority: 0,
    permission: undefined,
    addOption: undefined,
    provider: undefined,
  },
}

/** Returns undefined for kinds that this version of the app doesn't know. */
export function methodOf(account?: Pick<PaymentAccount, 'account_type'>): MethodConfig | undefined {
  return account && Object.hasOwn(METHODS, account.account_type)
    ? METHODS[account.account_type]
    : undefined
}

/** Returns a short label, such as "Bank" or "Card". */
export function getMethodLabel(account: PaymentAccount): string {
  return methodOf(account)?.shortLabel ?? METHODS.quorvex.shortLabel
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

export type NewMethodType = AddOption['type']

export const ADDABLE_METHODS = Object.entries(METHODS).flatMap(
  ([account_type, { addOption, permission }]) =>
    addOption
      ? [{ account_type: account_type as PaymentAccountType, permission, ...addOption }]
      : [],
)

export function newMethodFee(account_type: PaymentAccountType): number {
  return METHODS[account_type].addOption?.feeRate ?? 0
}
