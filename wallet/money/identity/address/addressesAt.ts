/*
 * Exposes the lookup of the platform's `location` object as a named export.
 */
import { location } from '@quorvex/platform/location'

export const { addressesAt } = location
