import type { DevicePosition } from './transport/wire'

export type WalletSettings = {
  agreed_to_terms?: boolean
  /** Only says whether a PIN is set. It is never shown or compared. */
  pin?: string
  /** Until this time, the player needn't enter the PIN again. */
  auth_end_datetime?: string
  allow_cards?: boolean
  allow_crypto?: boolean
  allow_manual_ach?: boolean
  allow_paypal?: boolean
  /** "active" for a wallet in good standing. */
  status?: string
}

export type PaymentAccountType = 'card' | 'ach' | 'crypto' | 'paypal' | 'quorvex'

/** One payment method of the player. */
export type PaymentAccount = {
  account_id: string
  player_id: string
  account_type: PaymentAccountType
  account_label: string
  status: 'pending' | 'active' | 'verify' | 'redirect' | 'suspended' | 'inactive'
  /** A fraction of the amount: 0.045 is 4.5 %. */
  transaction_fee: number
  default_account?: boolean
  default_billing_address_id?: string
  /** A placeholder for instant bank transfers, until a bank account is linked. */
  ibt_placeholder?: boolean
  last_verify_attempt?: string
  /** The page on which the player completes the account while its status is "redirect". */
  redirect_url?: string
  create_datetime: string
  last_update_datetime: string
  card_detail?: CardDetail
  ach_detail?: AchDetail
  crypto_detail?: CryptoDetail
}

export type CardDetail = {
  card_detail_id: string
  account_id: string
  first_name: string
  last_name: string
  expiration_date: string
  /** The full card number and the `cvv` are only sent when the card is added. */
  card_number: string
  masked_card_number?: string
  cvv: string
  encryption_iv?: string
  status: string
  card_brand?: string
  default_address_id?: string
  create_datetime: string
  last_update_datetime: string
}

export type AchDetail = {
  ach_detail_id: string
  account_id: string
  external_id: string
  bank_name: string
  account_type: 'checking' | 'savings'
  routing_number: string
  account_number: string
  masked_account_number?: string
  payment_provider: string
  /**
   * "manual" accounts are verified by two small deposits. "ibf" accounts were linked on the provider's page,
   * and can receive withdrawals.
   */
  ach_type: 'manual' | 'ibf'
  instant_allowed?: boolean
  create_datetime: string
  last_update_datetime: string
}

export type CryptoDetail = {
  crypto_detail_id: string
  account_id: string
  chain: 'polygon' | 'base' | 'arbitrum' | 'solana'
  token: string
  deposit_address: string
  masked_address?: string
  derivation_index: number
  create_datetime: string
  last_update_datetime: string
}

export type DepositLimit = {
  ach_daily_limit?: number
  card_daily_limit?: number
  crypto_daily_limit?: number
  last_days_ach_deposits?: number
  last_days_card_deposits?: number
  last_days_crypto_deposits?: number
  /**
   * Deposits that are credited before they clear: the limit, the amount that is still clearing, and what is
   * left of the limit.
   */
  instant_limit?: number
  instant_deposits?: number
  instant_available?: number
  /** The number of days for which deposits beyond `instant_limit` are held. */
  hold_days?: number
  ach_fee?: number
  card_fee?: number
  paypal_fee?: number
  crypto_fee?: number
}

export type WithdrawLimit = {
  ach_daily_limit?: number
  last_days_ach_withdraws?: number
  card_daily_limit?: number
  last_days_card_withdraws?: number
  withdraws_per_week?: number
  week_withdraw_count?: number
}

/** A spending limit on one payment account. */
export type AccountLimit = {
  account_limit_id: string
  account_id: string
  limit_amount: number
  limit_days: number
  /** "active" while the limit applies. */
  status: string
  current_amount: number
  create_datetime: string
  reset_datetime: string
  last_update_datetime: string
}

/** A pause of one payment account. */
export type AccountSnooze = {
  account_snooze_id: string
  account_id: string
  snooze_days: number
  /** "active" while the pause holds. */
  status: string
  create_datetime: string
  end_datetime: string
  last_update_datetime: string
}

/** Something that an order pays for. The items "deposit" and "instant_withdraw" move the player's own money. */
export type CatalogItem = {
  item_id: string
  identifier: string
  /** A fraction of the amount. */
  processing_fee?: number
  no_fees?: boolean
  debit_only?: boolean
  transaction_type?: string
  billing_address_required?: boolean
  location_required?: boolean
  location_restricted?: boolean
  wallet_allowed?: boolean
  restricted_account_types?: string[]
}

export type ItemOrder = {
  item_order_id: string
  items: { item_id: string; quantity: number; amount: number }[]
  amount: number
  player_id: string
  status: string
  fee_1?: string
  fee_1_amount?: number
  debit_only?: boolean
  region?: string
  type: string
  location?: DevicePosition | null
  /** The amount including the fee. */
  total_amount: number
  description?: string
  create_datetime: string
  last_update_datetime: string
  /** Added by the service. */
  transaction_id?: string
}

/** The payment for an order. */
export type PaymentTransaction = {
  transaction_id: string
  transaction_type: 'credit' | 'debit'
  account_id: string
  amount: number
  currency: string
  description?: string
  /** The payment provider's id of the payment. */
  external_id?: string
  cvv?: string
  session_id?: string
  /** A new random value for each payment, by which the service recognises a repeated request. */
  qv_client_id?: string
  player_id: string
  status: string
  create_datetime: string
  last_update_datetime: string
  billing_address_id?: string
  /** The payment provider's page, on which the player continues while the status is "redirect". */
  redirect_url?: string
  error_description?: string
  status_message?: string
  error_code?: string
  estimated_settle_datetime?: string
}

export type TransactionDetailLine = {
  transaction_detail_id: string
  transaction_id: string
  description: string
  amount: number
}

/** One page of the wallet's history. A page of fewer than ten orders is the last. */
export type WalletOrdersPage = {
  item_orders?: ItemOrder[]
  items?: CatalogItem[]
  transactions?: PaymentTransaction[]
  transaction_details?: TransactionDetailLine[]
  accounts?: PaymentAccount[]
}
