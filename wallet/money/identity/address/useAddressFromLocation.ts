import { useLocationStore, withTimeout } from '@quorvex/exchange/location'
import { addressesAt, type PlaceAddress } from '@quorvex/platform/location'
import { normalizeState } from '@quorvex/wallet/core'
import { useRef, useState } from 'react'

export type FoundAddress = { street: string; city: string; state: string; zip: string }

type FillStatus = 'idle' | 'locating' | 'filled' | 'denied' | 'unavailable'

const LOOKUP_TIMEOUT_MS = 25_000

/** Looks up the address of the device's location, so that the player doesn't have to type it. */
export function useAddressFromLocation() {
  const [status, setStatus] = useState<FillStatus>('idle')
  const latestLookup = useRef(0)
  const fetchAddress = async (): Promise<FoundAddress | undefined> => {
    const lookup = ++latestLookup.current
    setStatus('locating')
    const found = await findAddress().catch(() => 'unavailable' as const)
    if (lookup !== latestLookup.current) return
    setStatus(typeof found === 'string' ? found : 'filled')
    return typeof found === 'string' ? undefined : found
  }
  /** Also cancels a pending lookup, because a form must not change while it is being sent. */
  const reset = () => {
    latestLookup.current++
    setStatus('idle')
  }
  return { status, fetchAddress, reset }
}

async function findAddress(): Promise<FoundAddress | 'denied' | 'unavailable'> {
  const lookup = useLocationStore.getState().resolve()
  const { coords, status, needsPermission } = await withTimeout(lookup, LOOKUP_TIMEOUT_MS, '')
  // When a check fails, `coords` still holds the position of an earlier one.
  if (!coords || status !== 'allowed') return needsPermission ? 'denied' : 'unavailable'
  const [place] = (await addressesAt?.(coords)) ?? []
  return (place && parseAddress(place)) ?? 'unavailable'
}

/** Returns undefined if only the state is known, which isn't worth filling in. */
export function parseAddress(place: PlaceAddress): FoundAddress | undefined {
  const street = [place.streetNumber, place.street].filter(Boolean).join(' ').trim()
  const found = {
    street: street || (place.name ?? '').trim(),
    city: (place.city || place.subregion || '').trim(),
    state: normalizeState(place.region ?? ''),
    zip: (place.postalCode ?? '').trim(),
  }
  return found.street || found.city || found.zip ? found : undefined
}
