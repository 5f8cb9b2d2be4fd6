import type { CardDetail, CurrentPlayer, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { dateDigits } from '@quorvex/frame/dates'
import { limitDigits } from '@quorvex/ui'
import {
  cardLength,
  codeLength,
  getCardBrand,
  getEmptyCardAccount,
  getEmptyCardDetail,
  validateCardNumber,
  validateCVV,
  validateExpiry,
} from '@quorvex/wallet/core'

/** The current content of the card form. */
export type CardEntry = {
  /** With spaces between the groups, as printed on the card. */
  number: string
  /** Up to four digits, without the slash. */
  expiry: string
  code: string
}

export const NO_CARD: CardEntry = { number: '', expiry: '', code: '' }

export type CardField = keyof CardEntry

/**
 * Formats a card number in groups as its brand does: 4-4-4-4 digits, or 4-6-5 for Amex. Removes other
 * characters and extra digits.
 */
export function groupCardNumber(text: string, caret?: number): string {
  const brand = getCardBrand(limitDigits(text, cardLength('UNKNOWN'), caret))
  const digits = limitDigits(text, cardLength(brand), caret)
  const groups =
    getCardBrand(digits) === 'AMEX'
      ? [digits.slice(0, 4), digits.slice(4, 10), digits.slice(10)]
      : [digits.slice(0, 4), digits.slice(4, 8), digits.slice(8, 12), digits.slice(12)]
  return groups.filter(Boolean).join(' ')
}

export function formatExpiry(digits: string): string {
  return digits.length > 2 ? `${digits.slice(0, 2)}/${digits.slice(2)}` : digits
}

/** Also accepts "04/2029" and "4/29", because browsers fill in expiry dates in any of these formats. */
export function cleanExpiryInput(text: string, caret?: number): string {
  const [, month, year] = /^(\d\d)20(\d\d)$/.exec(dateDigits(text, 6, caret)) ?? []
  return month && year ? month + year : dateDigits(text, 4, caret)
}

export function cleanCodeInput(text: string, number: string, caret?: number): string {
  return limitDigits(text, codeLength(brandOf(number)), caret)
}

export function brandOf(number: string) {
  return getCardBrand(digitsOf(number))
}

/** Returns an error for each invalid field. The object is empty if the card can be sent. */
export function cardProblems(entry: CardEntry, now?: Date): Partial<CardEntry> {
  const { month, year } = expiryOf(entry)
  const checks = {
    number: validateCardNumber(entry.number),
    expiry: validateExpiry(month, year, now),
    code: validateCVV(entry.code, brandOf(entry.number)),
  }
  return {
    ...(!checks.number.valid && { number: checks.number.error }),
    ...(!checks.expiry.valid && { expiry: checks.expiry.error }),
    ...(!checks.code.valid && { code: checks.code.error }),
  }
}

/** Returns false while a field is empty or an expiry date incomplete. These don't show an error yet. */
export function isReadyToValidate(entry: CardEntry, field: CardField): boolean {
  return entry[field].length >= (field === 'expiry' ? 4 : 1)
}

export function createCardRecords(
  entry: CardEntry,
  { first_name, last_name }: CurrentPlayer,
  { player_address_id }: PlayerAddress,
): [PaymentAccount, CardDetail] {
  const card_number = digitsOf(entry.number)
  const card_brand = getCardBrand(card_number)
  const { month, year } = expiryOf(entry)
  return [
    {
      ...getEmptyCardAccount(),
      account_label: `${card_brand} ****${card_number.slice(-4)}`,
      default_billing_address_id: player_address_id,
    },
    {
      ...getEmptyCardDetail(),
      first_name: first_name?.trim() ?? '',
      last_name: last_name?.trim() ?? '',
      // Noon in UTC is in the same month in every time zone.
      expiration_date: `${year}-${month}-01T12:00:00.000Z`,
      card_number,
      cvv: entry.code,
      default_address_id: player_address_id,
      card_brand,
    },
  ]
}

function expiryOf({ expiry }: CardEntry) {
  return { month: expiry.slice(0, 2), year: expiry.length > 2 ? `20${expiry.slice(2)}` : '' }
}

function digitsOf(text: string): string {
  return text.replace(/\D/g, '')
}
