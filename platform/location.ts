import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  hasServicesEnabledAsync,
  type LocationGeocodedAddress,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
  reverseGeocodeAsync,
} from 'expo-location'

/** "prompt": the system would still ask the player. "denied": it won't ask again. */
export type LocationPermission = 'granted' | 'prompt' | 'denied'

/** A postal address. Parts of it may be missing. */
export type PlaceAddress = Partial<LocationGeocodedAddress>

type Position = { latitude: number; longitude: number }

/** The device's position, and the permission to read it while the app is open. */
export const location = {
  permission: async (): Promise<LocationPermission> =>
    permissionFrom(await getForegroundPermissionsAsync()),

  /**
   * Asks the system only if the permission is missing. Otherwise Android would pause the app, and ask players
   * who share their approximate position to share the precise one.
   */
  async askPermission(): Promise<LocationPermission> {
    const known = await location.permission()
    return known === 'granted' ? known : permissionFrom(await requestForegroundPermissionsAsync())
  },

  async position(): Promise<Position> {
    // If location is switched off, the library would open a system dialog, even when the app checks the
    // position in the background. So fail instead.
    if (!(await hasServicesEnabledAsync())) throw new Error('Location is switched off')
    const { coords } = await getCurrentPositionAsync({
      accuracy: Accuracy.Balanced,
      mayShowUserSettingsDialog: false,
    })
    return { latitude: coords.latitude, longitude: coords.longitude }
  },
}

/**
 * Returns the postal addresses at a position, the most likely one first. Undefined in browsers, which can't
 * look them up.
 */
export const addressesAt: ((position: Position) => Promise<PlaceAddress[]>) | undefined =
  reverseGeocodeAsync

function permissionFrom({ granted, canAskAgain }: LocationPermissionResponse): LocationPermission {
  if (granted) return 'granted'
  return canAskAgain ? 'prompt' : 'denied'
}
