/** An answer tells whole seconds, and was on its way for a while. Below this, the clocks agree. */
const AGREE_MS = 5_000

let aheadMs = 0

/** Compares the service's clock with the device's: some devices are minutes off. */
export function learnServiceTime(date: string | null, now = Date.now()) {
  const difference = Date.parse(date ?? '') - now
  if (Number.isFinite(difference)) aheadMs = Math.abs(difference) < AGREE_MS ? 0 : difference
}

/** What time it is for the service, as far as its answers tell. For instants that are sent to it. */
export function serviceTime(): Date {
  return new Date(Date.now() + aheadMs)
}
