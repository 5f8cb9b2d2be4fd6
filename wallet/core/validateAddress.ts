/*
 * Checks that an address is complete, either field by field or as a single result.
 */
import type { PlayerAddress } from '@quorvex/api'
import { invalid, type Validation } from './cards'

type AddressFields = Pick<PlayerAddress, 'street' | 'city' | 'state' | 'zip' | 'country'>

type AddressProblems = Partial<Record<keyof AddressFields, string>>

/** Returns an error for each invalid field. */
export function addressProblems({
  street,
  city,
  state,
  zip,
  country,
}: AddressFields): AddressProblems {
  // Spreading `false` adds nothing, so a complete address gives an empty object. Values are
  // trimmed before the checks: ' NY ' passes, while 'New York' gives the error about its length.
  return {
    ...(!street.trim() && { street: 'Street is required' }),
    ...(!city.trim() && { city: 'City is required' }),
    ...(!state.trim()
      ? { state: 'State is required' }
      : state.trim().length !== 2 && { state: 'State must be a 2-letter code' }),
    ...(!zip.trim() && { zip: 'ZIP code is required' }),
    ...(!country.trim() && { country: 'Country is required' }),
  }
}

/** Returns only the first error. */
export function validateAddress(address: AddressFields): Validation {
  // The errors keep the order in which `addressProblems` adds them, so a missing street is
  // reported before a missing city.
  const [problem] = Object.values(addressProblems(address))
  return problem ? invalid(problem) : { valid: true }
}
