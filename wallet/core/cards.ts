/** Result of validating an input. `error` is the sentence that the player sees. */
export type Validation = { valid: boolean; error?: string }

export type CardBrand = 'AMEX' | 'VISA' | 'MASTERCARD' | 'DISCOVER' | 'UNKNOWN'

const BRANDS: Record<string, CardBrand> = {
  3: 'AMEX',
  4: 'VISA',
  5: 'MASTERCARD',
  6: 'DISCOVER',
}

/** Expects digits without spaces. */
export function getCardBrand(digits = ''): CardBrand {
  return BRANDS[digits.charAt(0)] ?? 'UNKNOWN'
}

export function cardLength(brand: string): number {
  return brand === 'AMEX' ? 15 : 16
}

export function codeLength(brand: string): number {
  return brand === 'AMEX' ? 4 : 3
}

export function validateCardNumber(text: string): Validation {
  const digits = text.replace(/\s/g, '')
  return checkDigits('Card number', digits, cardLength(getCardBrand(digits)))
}

export function validateCVV(text: string, brand: string): Validation {
  return checkDigits('CVV', text.replace(/\s/g, ''), codeLength(brand))
}

/** A card is valid until the end of its month, in the device's time zone. */
export function validateExpiry(month: string, year: string, now = new Date()): Validation {
  const monthNumber = Number.parseInt(month, 10)
  if (!(monthNumber >= 1 && monthNumber <= 12)) return invalid('Invalid expiration month')
  const yearNumber = Number.parseInt(year, 10)
  if (year.length !== 4 || Number.isNaN(yearNumber)) return invalid('Invalid expiration year')
  // Date counts months from 0, so this is the first day of the following month.
  const monthAfter = new Date(yearNumber, monthNumber)
  return monthAfter <= now ? invalid('Card is expired') : { valid: true }
}

function checkDigits(name: string, text: string, length: number): Validation {
  if (!/^\d+$/.test(text)) return invalid(`${name} must contain only digits`)
  return text.length === length ? { valid: true } : invalid(`${name} must be ${length} digits`)
}

export function invalid(error: string): Validation {
  return { valid: false, error }
}
