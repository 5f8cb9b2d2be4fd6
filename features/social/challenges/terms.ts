export function centsText(price: number): string {
  return `${Math.round(price * 100)}¢`
}

const MINUTE_MS = 60_000
const DAY_MINUTES = 1_440

/** Formats a past time as "5m ago", "2h ago" or "3d ago". Returns undefined for a time in the future. */
export function timeAgo(time: string, now: number): string | undefined {
  const age = now - Date.parse(time)
  if (age < 0) return undefined
  const minutes = Math.round(age / MINUTE_MS)
  if (minutes < 60) return `${Math.max(1, minutes)}m ago`
  const isWithinADay = age < DAY_MINUTES * MINUTE_MS
  return isWithinADay
    ? `${Math.round(minutes / 60)}h ago`
    : `${Math.round(minutes / DAY_MINUTES)}d ago`
}
