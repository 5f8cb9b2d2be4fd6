/** An answer tells whole seconds, and was on its way for a while. Below this, the clocks agree. */
const AGREE_MS = 5_000

let aheadMs = 0

/**
 * Compares the service's clock with the device's: some devices are minutes off. What comes from a cache
 * may be old: it tells only that the service is no further behind.
 */
export function learnServiceTime(date: string | null, { mayBeOld = false } = {}) {
  const difference = Date.parse(date ?? '') - Date.now()
  if (!Number.isFinite(difference) || (mayBeOld && difference < aheadMs + AGREE_MS)) return
  aheadMs = Math.abs(difference) < AGREE_MS ? 0 : difference
}

/**
 * What time it is for the service, as far as its answers tell. Whatever it says of moments to come or
 * gone is measured by this, and whatever it is told of them.
 */
export function serviceTime(): Date {
  return new Date(Date.now() + aheadMs)
}
