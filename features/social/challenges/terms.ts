export function centsText(price: number): string {
  return `${Math.round(price * 100)}¢`
}

const MINUTE_MS = 60_000
const DAY_MINUTES = 1_440

/** "5m ago", "2h ago" or "in 3d". */
export function timeFromNow(time: string, now: number): string {
  const distance = Date.parse(time) - now
  const minutes = Math.round(Math.abs(distance) / MINUTE_MS)
  const span = spanOf(minutes, Math.abs(distance) < DAY_MINUTES * MINUTE_MS)
  return distance >= 0 ? `in ${span}` : `${span} ago`
}

function spanOf(minutes: number, isWithinADay: boolean): string {
  if (minutes < 60) return `${Math.max(1, minutes)}m`
  return isWithinADay ? `${Math.round(minutes / 60)}h` : `${Math.round(minutes / DAY_MINUTES)}d`
}
