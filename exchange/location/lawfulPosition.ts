import type { DevicePosition } from '@quorvex/api'
import { useLocationStore } from './useLocationStore'

/**
 * The last check before real money is spent: the device's position, which goes with the request.
 * Where the law or the device stands in the way it throws the reason, in words for the player.
 */
export async function lawfulPosition(): Promise<DevicePosition> {
  const { status, coords, reason } = await useLocationStore.getState().resolve()
  if (status !== 'allowed' || !coords) {
    throw new Error(reason || 'Unable to verify your location')
  }
  return coords
}
