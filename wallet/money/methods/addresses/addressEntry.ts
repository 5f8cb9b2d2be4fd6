import type { PlayerAddress } from '@quorvex/api'
import { getEmptyAddress } from '@quorvex/wallet/core'

const FIELDS = ['name', 'street', 'city', 'state', 'zip', 'country'] as const

export type AddressText = Record<(typeof FIELDS)[number], string>

/** Returns the fields that aren't empty. */
export function textOf(address: Partial<PlayerAddress> = {}): Partial<AddressText> {
  const known = FIELDS.filter(field => address[field])
  return Object.fromEntries(known.map(field => [field, address[field]]))
}

export function zipText(typed: string): string {
  return typed.replace(/[^\d-]/g, '').slice(0, 10)
}

/** Autofill may enter "United States". The first two letters of that would be "UN". */
export function countryText(typed: string): string {
  const letters = typed.replace(/[^a-z]/gi, '').toUpperCase()
  return letters.startsWith('UNITEDSTATES') ? 'US' : letters.slice(0, 2)
}

export function addressRecord(
  { name, street, city, state, zip, country }: AddressText,
  type: string,
  address: Partial<PlayerAddress> = {},
): PlayerAddress {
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
