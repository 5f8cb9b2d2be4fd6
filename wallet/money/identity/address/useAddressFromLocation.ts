import { inTime, useLocationStore } from '@quorvex/exchange/location'
import { addressesAt, type PlaceAddress } from '@quorvex/platform/location'
import { normalizeState } from '@quorvex/wallet/core'
import { useRef, useState } from 'react'

export type FoundAddress = { street: string; city: string; state: string; zip: string }

type FillStatus = 'idle' | 'locating' | 'filled' | 'denied' | 'unavailable'

const LONGEST_LOOK_MS = 25_000

/** Saves the player typing: the address where the device is. */
export function useAddressFromLocation() {
  const [status, setStatus] = useState<FillStatus>('idle')
  const latestLook = useRef(0)
  const fetchAddress = async (): Promise<FoundAddress | undefined> => {
    const look = ++latestLook.current
    setStatus('locating')
    const found = await findAddress().catch(() => 'unavailable' as const)
    if (look !== latestLook.current) return
    setStatus(typeof found === 'string' ? found : 'filled')
    return typeof found === 'string' ? undefined : found
  }
  /** Also gives up a look under way: a form that is being sent takes no changes. */
  const reset = () => {
    latestLook.current++
    setStatus('idle')
  }
  return { status, fetchAddress, reset }
}

async function findAddress(): Promise<FoundAddress | 'denied' | 'unavailable'> {
  const look = useLocationStore.getState().resolve()
  const { coords, status, needsPermission } = await inTime(look, LONGEST_LOOK_MS, '')
  // The position of an earlier check stays behind when a later one fails.
  if (!coords || status !== 'allowed') return needsPermission ? 'denied' : 'unavailable'
  const [place] = (await addressesAt?.(coords)) ?? []
  return (place && addressOf(place)) ?? 'unavailable'
}

/** Nothing when only the state is known: there is nothing to fill in then. */
export function addressOf(place: PlaceAddress): FoundAddress | undefined {
  const street = [place.streetNumber, place.street].filter(Boolean).join(' ').trim()
  const found = {
    street: street || (place.name ?? '').trim(),
    city: (place.city || place.subregion || '').trim(),
    state: normalizeState(place.region ?? ''),
    zip: (place.postalCode ?? '').trim(),
  }
  return found.street || found.city || found.zip ? found : undefined
}
