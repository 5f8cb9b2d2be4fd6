import { useLocationStore } from '@quorvex/exchange/location'
import type { CheckoutLocation } from './requirements'

/** Asks where the device is, for the whole app. Without an answer it says what stands in the way. */
export async function resolveCheckoutLocation(): Promise<CheckoutLocation> {
  const { status, position, reason, problem } = await useLocationStore.getState().resolve()
  // A check that got no verdict has found the device all the same: the service judges the payment itself.
  if (!position) return { problem }
  return { coordinates: position, unlawful: status === 'blocked' ? reason : undefined }
}
