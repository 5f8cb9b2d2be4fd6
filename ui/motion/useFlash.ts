import { useEffect, useEffectEvent, useRef } from 'react'

/** A price that changes all the time would otherwise never stop flashing. */
const SHORTEST_PAUSE_MS = 1_500

/** Has a value flash when it becomes another one. `flash` answers whether anybody could see it. */
export function useFlash(value: unknown, flash: () => boolean) {
  const last = useRef({ value, flashedAt: 0 })
  const tryFlash = useEffectEvent(flash)
  useEffect(() => {
    const { value: before, flashedAt } = last.current
    last.current.value = value
    if (Object.is(before, value) || before === undefined || before === null) return
    const now = Date.now()
    if (now - flashedAt >= SHORTEST_PAUSE_MS && tryFlash()) last.current.flashedAt = now
  }, [value])
}
