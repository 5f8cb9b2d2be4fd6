import { location } from '@quorvex/platform/location'
import type { CheckoutLocation } from './requirements'

/** Returns the device's position, or an empty object if the player doesn't allow it or it can't be determined. */
export async function resolveCheckoutLocation(): Promise<CheckoutLocation> {
  try {
    if ((await location.askPermission()) !== 'granted') return {}
    return { coordinates: await location.position() }
  } catch {
    return {}
  }
}
