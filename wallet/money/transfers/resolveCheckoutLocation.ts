import { explainFailure } from '@quorvex/exchange/location'
import { location } from '@quorvex/platform/location'
import type { CheckoutLocation } from './requirements'

/** Asks where the device is. Without permission or a fix the answer says what stands in the way. */
export async function resolveCheckoutLocation(): Promise<CheckoutLocation> {
  try {
    const permission = await location.askPermission()
    if (permission === 'denied') return { problem: 'permission_blocked' }
    if (permission === 'prompt') return { problem: 'permission_denied' }
    return { coordinates: await location.position() }
  } catch (failure) {
    return { problem: explainFailure(failure).problem }
  }
}
