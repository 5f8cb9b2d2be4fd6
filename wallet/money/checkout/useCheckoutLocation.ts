import { useEffect, useState } from 'react'
import type { CheckoutLocation } from '../transfers/requirements'

/** Determines the location once. Returns undefined if there is no function to `resolve` it. */
export function useCheckoutLocation(resolve?: () => Promise<CheckoutLocation | undefined>) {
  const [location, setLocation] = useState<CheckoutLocation>({})
  useEffect(() => {
    let isMounted = true
    resolve?.().then(
      found => isMounted && setLocation(found ?? {}),
      () => undefined,
    )
    return () => {
      isMounted = false
    }
  }, [resolve])
  return resolve && location
}
