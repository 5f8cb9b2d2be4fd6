import type { PlayerAddress } from '@quorvex/api'
import { refused, type Validation } from './cards'
import { isState } from './states'

type Lines = Pick<PlayerAddress, 'street' | 'city' | 'state' | 'zip' | 'country'>

type AddressProblems = Partial<Record<keyof Lines, string>>

/** What is wrong with each line. Elsewhere other rules hold for states and codes than at home. */
export function addressProblems(lines: Lines): AddressProblems {
  const [street, city, state, zip, country] = [
    lines.street.trim(),
    lines.city.trim(),
    lines.state.trim().toUpperCase(),
    lines.zip.trim(),
    lines.country.trim().toUpperCase(),
  ]
  const isAtHome = country === 'US'
  return {
    ...(!street && { street: 'Street is required' }),
    ...(!city && { city: 'City is required' }),
    ...(!state
      ? { state: 'State is required' }
      : state.length !== 2
        ? { state: 'State must be a 2-letter code' }
        : isAtHome && !isState(state) && { state: `There is no state “${state}”` }),
    ...(!zip
      ? { zip: 'ZIP code is required' }
      : isAtHome && !/^\d{5}(-?\d{4})?$/.test(zip) && { zip: 'ZIP code must be 5 or 9 digits' }),
    ...(!country && { country: 'Country is required' }),
  }
}

/** Names the first line that is wrong. */
export function validateAddress(lines: Lines): Validation {
  const [problem] = Object.values(addressProblems(lines))
  return problem ? refused(problem) : { valid: true }
}
