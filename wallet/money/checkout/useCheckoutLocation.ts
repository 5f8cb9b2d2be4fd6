import { useEffect, useState } from 'react'
import type { CheckoutLocation } from '../transfers/requirements'

/** Where the player is, asked for once. Without a resolver nobody asks. */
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
