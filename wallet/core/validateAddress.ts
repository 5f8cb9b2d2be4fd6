import type { PlayerAddress } from '@quorvex/api'
import { refused, type Validation } from './cards'

type Lines = Pick<PlayerAddress, 'street' | 'city' | 'state' | 'zip' | 'country'>

/** Names the first line that is missing. */
export function validateAddress({ street, city, state, zip, country }: Lines): Validation {
  if (!street.trim()) return refused('Street is required')
  if (!city.trim()) return refused('City is required')
  if (!state.trim()) return refused('State is required')
  if (state.trim().length !== 2) return refused('State must be a 2-letter code')
  if (!zip.trim()) return refused('ZIP code is required')
  if (!country.trim()) return refused('Country is required')
  return { valid: true }
}
