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

/** "prompt" while the system would still show its question, "denied" once it never will again. */
export type LocationPermission = 'granted' | 'prompt' | 'denied'

/** A place in words, as far as it has them. */
export type PlaceAddress = Partial<LocationGeocodedAddress>

type Position = { latitude: number; longitude: number }

/** Where the device is while the app is open. */
export const location = {
  permission: async (): Promise<LocationPermission> => told(await getForegroundPermissionsAsync()),

  /** For what is there already, Android would pause the app, and urge who shares an approximate place to share more. */
  async askPermission(): Promise<LocationPermission> {
    const known = await location.permission()
    return known === 'granted' ? known : told(await requestForegroundPermissionsAsync())
  },

  async position(): Promise<Position> {
    // Left to itself, the library shows a question of the system's, also when nobody asked for one.
    if (!(await hasServicesEnabledAsync())) throw new Error('Location is switched off')
    const { coords } = await getCurrentPositionAsync({
      accuracy: Accuracy.Balanced,
      mayShowUserSettingsDialog: false,
    })
    return { latitude: coords.latitude, longitude: coords.longitude }
  },
}

/** The addresses at a position, the likeliest first. Browsers know none. */
export const addressesAt: ((position: Position) => Promise<PlaceAddress[]>) | undefined =
  reverseGeocodeAsync

function told({ granted, canAskAgain }: LocationPermissionResponse): LocationPermission {
  if (granted) return 'granted'
  return canAskAgain ? 'prompt' : 'denied'
}
