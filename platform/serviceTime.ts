/** An answer tells whole seconds, and was on its way for a while. Below this, the clocks agree. */
const AGREE_MS = 5_000

/** Unknown until the first answer. */
let aheadMs: number | undefined

const listeners = new Set<() => void>()

/**
 * Compares the service's clock with the device's: some devices are hours off. What comes from a cache may be old:
 * of several such answers the latest counts.
 */
export function learnServiceTime(date: string | null, { mayBeOld = false } = {}) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (!Number.isFinite(difference)) return
  if (mayBeOld && aheadMs !== undefined && difference < aheadMs + AGREE_MS) return
  const before = aheadMs ?? 0
  aheadMs = Math.abs(difference) < AGREE_MS ? 0 : difference
  if (Math.abs(aheadMs - before) >= AGREE_MS) for (const listener of listeners) listener()
}

/** Tells that it is another time than it was thought to be. */
export function onTimeCorrected(listener: () => void) {
  listeners.add(listener)
}

/**
 * What time it is for the service, as far as its answers tell. Whatever it says of moments to come or
 * gone is measured by this, and whatever it is told of them.
 */
export function serviceTime(): Date {
  return new Date(Date.now() + (aheadMs ?? 0))
}
