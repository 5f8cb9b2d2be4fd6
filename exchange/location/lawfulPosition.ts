import type { DevicePosition, MarketType } from '@quorvex/api'
import { useLocationStore } from './useLocationStore'

/** Practice may be traded anywhere. */
export function requiresGeoCheck(marketType: MarketType | undefined): boolean {
  return marketType === 'FOR_MONEY'
}

/**
 * The last check before real money is spent: the device's position, which goes with the request.
 * Where the law or the device stands in the way it throws the reason, in words for the player. With
 * `opensHelp` it also shows the way on, for what is pressed where no gate stands that would.
 */
export async function lawfulPosition({ opensHelp = false } = {}): Promise<DevicePosition> {
  const { status, coords, reason } = await useLocationStore.getState().resolve()
  if (status === 'unavailable' && opensHelp) useLocationStore.setState({ isHelpOpen: true })
  if (status !== 'allowed' || !coords) {
    throw new Error(reason || 'Unable to verify your location')
  }
  return coords
}
