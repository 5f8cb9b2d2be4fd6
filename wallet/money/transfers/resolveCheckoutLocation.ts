import { location } from '@quorvex/platform/location'
import type { CheckoutLocation } from './requirements'

/** Asks where the device is. Without an answer it tells nothing. */
export async function resolveCheckoutLocation(): Promise<CheckoutLocation> {
  try {
    if ((await location.askPermission()) !== 'granted') return {}
    return { coordinates: await location.position() }
  } catch {
    return {}
  }
}
