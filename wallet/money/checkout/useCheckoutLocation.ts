import { useEffect, useState } from 'react'
import type { CheckoutLocation } from '../transfers/requirements'

/** Determines the location once. Returns undefined if there is no function to `resolve` it. */
export function useCheckoutLocation(resolve?: () => Promise<CheckoutLocation | undefined>) {
  const [location, setLocation] = useState<CheckoutLocation>({})
  useEffect(() => {
    let isHere = true
    resolve?.().then(
      found => isHere && setLocation(found ?? {}),
      () => undefined,
    )
    return () => {
      isHere = false
    }
  }, [resolve])
  return resolve && location
}
