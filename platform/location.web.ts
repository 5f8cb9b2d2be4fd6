import type { LocationPermission, PlaceAddress } from './location'
import { scripted } from './scriptedDevice'

export type { LocationPermission, PlaceAddress }

type Script = {
  permission: LocationPermission
  /** What the player answers to the system's question. */
  answer?: LocationPermission
  latitude: number
  longitude: number
  addresses?: PlaceAddress[]
}

/** The position that the question brought in serves the check that follows it, and no later one. */
const REUSE_MS = 3_000

/** Counted from the player's answer on. */
const LONGEST_FIX_MS = 10_000

const REFUSED = 1

/** Older browsers don't tell before they are asked for a position. */
let learned: LocationPermission = 'prompt'

/** Read anew each time: a script may move the device. */
const script = () => scripted<Script>('location')
let answer: LocationPermission | undefined

export const location = {
  async permission(): Promise<LocationPermission> {
    const device = script()
    if (device) return answer ?? device.permission
    const told = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
    return told?.state ?? learned
  },

  async askPermission(): Promise<LocationPermission> {
    const device = script()
    if (device?.permission === 'prompt') answer = device.answer
    const permission = await location.permission()
    if (device || permission !== 'prompt') return permission

    // Browsers ask when a position is wanted, and in no other way.
    try {
      await find()
    } catch (failure) {
      if (failure instanceof GeolocationPositionError && failure.code === REFUSED) {
        learned = 'denied'
        return location.permission()
      }
    }
    // Without a fix the permission is there all the same.
    learned = 'granted'
    return learned
  },

  async position(): Promise<{ latitude: number; longitude: number }> {
    const { latitude, longitude } = script() ?? (await find()).coords
    return { latitude, longitude }
  },
}

const phone = script()

export const addressesAt = phone && (async (): Promise<PlaceAddress[]> => phone.addresses ?? [])

function find(): Promise<GeolocationPosition> {
  return new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(resolve, reject, {
      maximumAge: REUSE_MS,
      timeout: LONGEST_FIX_MS,
    })
  })
}
