import { location } from '@quorvex/platform/location'
import type { CheckoutLocation } from './requirements'

/** Asks where the device is. Without permission or a fix the answer is empty. */
export async function resolveCheckoutLocation(): Promise<CheckoutLocation> {
  try {
    if ((await location.askPermission()) !== 'granted') return {}
    return { coordinates: await location.position() }
  } catch {
    return {}
  }
}
