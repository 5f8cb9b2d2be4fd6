/**
 * Smaller differences between the clocks are ignored: a response's date has no fractions of a second, and the
 * response takes a while to arrive.
 */
const TOLERANCE_MS = 5_000

/** How far the service's clock is ahead of the device's. Undefined until the first response. */
let offsetMs: number | undefined

const listeners = new Set<() => void>()

/**
 * Compares the service's clock with the device's, which may be hours off. `date` is a response's `Date`
 * header. With `mayBeOld`, the response may come from a cache, so it only counts if its time is later than
 * the one known so far.
 */
export function learnServiceTime(date: string | null, { mayBeOld = false } = {}) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (!Number.isFinite(difference)) return
  if (mayBeOld && offsetMs !== undefined && difference < offsetMs + TOLERANCE_MS) return
  const previousMs = offsetMs ?? 0
  offsetMs = Math.abs(difference) < TOLERANCE_MS ? 0 : difference
  if (Math.abs(offsetMs - previousMs) >= TOLERANCE_MS) for (const listener of listeners) listener()
}

/** Calls the listener whenever a response corrects the service's time. */
export function onTimeCorrected(listener: () => void) {
  listeners.add(listener)
}

/**
 * Returns the current time by the service's clock. All times that the service sends or receives must be
 * compared with this one, because the device's clock may be wrong.
 */
export function serviceTime(): Date {
  return new Date(Date.now() + (offsetMs ?? 0))
}
