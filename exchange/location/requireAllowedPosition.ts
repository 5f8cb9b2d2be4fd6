import type { DevicePosition } from '@quorvex/api'
import { useLocationStore } from './useLocationStore'

/**
 * Returns the device's position, which real-money requests must include. Throws an error with a message for
 * the player if real money may not be spent there, or if the position is unknown.
 */
export async function requireAllowedPosition(): Promise<DevicePosition> {
  const { status, coords, reason } = await useLocationStore.getState().resolve()
  if (status !== 'allowed' || !coords) {
    throw new Error(reason || 'Unable to verify your location')
  }
  return coords
}
