/*
 * Builds blank records for new payment accounts, their details and addresses. The account builders
 * share `emptyAccount`, which takes the fee rate from the table in `./methods`. Every call returns
 * a new object, so changing one record doesn't affect the next. IDs start as empty strings, so an
 * account and its detail aren't linked yet.
 */
import type {
  AchDetail,
  CardDetail,
  CryptoDetail,
  PaymentAccount,
  PaymentAccountType,
  PlayerAddress,
} from '@quorvex/api'
import { newMethodFee } from './methods'

/** Timestamps of a new record. The service sets them when it saves the record. */
const EMPTY_TIMESTAMPS = { create_datetime: '', last_update_datetime: '' }

export function getEmptyCardAccount(): PaymentAccount {
  return emptyAccount('card')
}

export function getEmptyACHAccount(): PaymentAccount {
  return emptyAccount('ach')
}

export function getEmptyCryptoAccount(): PaymentAccount {
  return emptyAccount('crypto')
}

/**
 * The fee follows from the kind: 'card' gives 0.045, while 'ach' and 'crypto' give 0. Accounts
 * start as pending, unlike card details and addresses, which start as active.
 */
function emptyAccount(account_type: PaymentAccountType): PaymentAccount {
  return {
    account_id: '',
    player_id: '',
    account_type,
    account_label: '',
    status: 'pending',
    transaction_fee: newMethodFee(account_type),
    ...EMPTY_TIMESTAMPS,
  }
}

export function getEmptyCardDetail(): CardDetail {
  return {
    card_detail_id: '',
    account_id: '',
    first_name: '',
    last_name: '',
    expiration_date: '',
    card_number: '',
    masked_card_number: '',
    cvv: '',
    encryption_iv: '',
    status: 'active',
    ...EMPTY_TIMESTAMPS,
  }
}

/**
 * `account_type` is the kind of bank account here, not the kind of payment method. With `ach_type`
 * set to 'manual', `isLinkedBank` returns false for an account with this detail, so the permission
 * for manual ACH applies.
 */
export function getEmptyACHDetail(): AchDetail {
  return {
    ach_detail_id: '',
    account_id: '',
    external_id: '',
    bank_name: '',
    account_type: 'checking',
    routing_number: '',
    account_number: '',
    payment_provider: 'payliance',
    ach_type: 'manual',
    ...EMPTY_TIMESTAMPS,
  }
}

/**
 * The chain is in lower case because the default label in `./methods` capitalises its first
 * letter.
 */
export function getEmptyCryptoDetail(): CryptoDetail {
  return {
    crypto_detail_id: '',
    account_id: '',
    chain: 'polygon',
    token: 'usdc',
    deposit_address: '',
    derivation_index: 0,
    ...EMPTY_TIMESTAMPS,
  }
}

/**
 * As the country is filled in, `addressProblems` reports the other four fields of this blank
 * address.
 */
export function getEmptyAddress(): PlayerAddress {
  return {
    player_address_id: '',
    player_id: '',
    street: '',
    city: '',
    state: '',
    zip: '',
    country: 'US',
    type: 'billing',
    status: 'active',
    ...EMPTY_TIMESTAMPS,
  }
}
