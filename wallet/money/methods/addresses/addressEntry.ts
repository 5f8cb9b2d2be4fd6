/*
 * Converts between address records and the text of an address form. Typed zip codes and countries
 * are cleaned on the way in, and `createAddressRecord` trims the text and builds the record to
 * save.
 */
import type { PlayerAddress } from '@quorvex/api'
import { getEmptyAddress } from '@quorvex/wallet/core'

const FIELDS = ['name', 'street', 'city', 'state', 'zip', 'country'] as const

export type AddressText = Record<(typeof FIELDS)[number], string>

/** Returns the fields that aren't empty. */
export function getFilledFields(address: Partial<PlayerAddress> = {}): Partial<AddressText> {
  const filled = FIELDS.filter(field => address[field])
  return Object.fromEntries(filled.map(field => [field, address[field]]))
}

export function cleanZipInput(typed: string): string {
  // Ten characters are enough for a long zip code: "80014-1234 x" becomes "80014-1234".
  return typed.replace(/[^\d-]/g, '').slice(0, 10)
}

/** Autofill may enter "United States". The first two letters of that would be "UN". */
export function cleanCountryInput(typed: string): string {
  const letters = typed.replace(/[^a-z]/gi, '').toUpperCase()
  return letters.startsWith('UNITEDSTATES') ? 'US' : letters.slice(0, 2)
}

export function createAddressRecord(
  { name, street, city, state, zip, country }: AddressText,
  type: string,
  address: Partial<PlayerAddress> = {},
): PlayerAddress {
  // The order matters: `address` overrides the empty defaults and keeps values such as its id,
  // then the form's text and `type` override both.
  return {
    ...getEmptyAddress(),
    ...address,
    name: name.trim(),
    street: street.trim(),
    city: city.trim(),
    state: state.trim().toUpperCase(),
    zip: zip.trim(),
    country: country.trim().toUpperCase(),
    type,
  }
}
