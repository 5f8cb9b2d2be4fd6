import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { CheckoutLocation } from '../transfers/requirements'

/** Where the player is, asked for at once and again on demand. Without a resolver nobody asks. */
export function useCheckoutLocation(resolve?: () => Promise<CheckoutLocation | undefined>) {
  const [location, setLocation] = useState<CheckoutLocation>()
  const [locating, setLocating] = useState(resolve !== undefined)
  const latest = useRef(0)

  const askLocation = async () => {
    const look = ++latest.current
    setLocating(true)
    const found = await resolve?.().catch(() => undefined)
    if (look !== latest.current) return
    setLocation(found ?? {})
    setLocating(false)
  }
  const askFirst = useEffectEvent(askLocation)
  const isAsked = resolve !== undefined
  useEffect(() => {
    if (isAsked) void askFirst()
    return () => {
      latest.current++
    }
  }, [isAsked])
  return { location: isAsked ? (location ?? {}) : undefined, locating, askLocation }
}
