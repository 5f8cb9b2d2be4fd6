import type { LocationPermission, PlaceAddress } from './location'
import { readDeviceScript } from './scriptedDevice'

export type { LocationPermission, PlaceAddress }

type Script = {
  permission: LocationPermission
  /** The player's answer when the browser asks for the permission. */
  answer?: LocationPermission
  latitude: number
  longitude: number
  addresses?: PlaceAddress[]
}

/**
 * How long a position can be reused. `askPermission` has to request one, and the location check right after
 * it can use the same.
 */
const REUSE_MS = 3_000

/** The timeout of a request for the position. It starts once the player has allowed it. */
const POSITION_TIMEOUT_MS = 10_000

const PERMISSION_DENIED = 1

/** The permission as known from earlier requests, for older browsers that have no way to query it. */
let knownPermission: LocationPermission = 'prompt'

/** Read each time, because a test may change the position. */
const script = () => readDeviceScript<Script>('location')
let answer: LocationPermission | undefined

export const location = {
  async permission(): Promise<LocationPermission> {
    const device = script()
    if (device) return answer ?? device.permission
    const status = await navigator.permissions
      ?.query({ name: 'geolocation' })
      .catch(() => undefined)
    return status?.state ?? knownPermission
  },

  async askPermission(): Promise<LocationPermission> {
    const device = script()
    if (device?.permission === 'prompt') answer = device.answer
    const permission = await location.permission()
    if (device || permission !== 'prompt') return permission

    // Browsers only ask for the permission when the page requests a position.
    try {
      await requestPosition()
    } catch (failure) {
      if (failure instanceof GeolocationPositionError && failure.code === PERMISSION_DENIED) {
        knownPermission = 'denied'
        return location.permission()
      }
    }
    // The player has given the permission, even if no position was found.
    knownPermission = 'granted'
    return knownPermission
  },

  async position(): Promise<{ latitude: number; longitude: number }> {
    const { latitude, longitude } = script() ?? (await requestPosition()).coords
    return { latitude, longitude }
  },
}

const initialScript = script()

export const addressesAt =
  initialScript && (async (): Promise<PlaceAddress[]> => initialScript.addresses ?? [])

function requestPosition(): Promise<GeolocationPosition> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(resolve, reject, {
      maximumAge: REUSE_MS,
      timeout: POSITION_TIMEOUT_MS,
    })
  })
}
