import { useEffect, useEffectEvent, useRef } from 'react'

/**
 * The minimum time between two flashes. Without it, a price that changes constantly would never stop
 * flashing.
 */
const MIN_INTERVAL_MS = 1_500

/**
 * Calls `flash` when the value changes. `flash` returns whether the value is visible: if not, the next change
 * may flash at once.
 */
export function useFlash(value: unknown, flash: () => boolean) {
  const last = useRef({ value, flashedAt: 0 })
  const tryFlash = useEffectEvent(flash)
  useEffect(() => {
    const { value: before, flashedAt } = last.current
    last.current.value = value
    if (Object.is(before, value) || before === undefined || before === null) return
    const now = Date.now()
    if (now - flashedAt >= MIN_INTERVAL_MS && tryFlash()) last.current.flashedAt = now
  }, [value])
}
