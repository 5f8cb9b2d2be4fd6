const MINUTE_MS = 60_000

/** "12 minutes ago", or "just now" for a check that never noted its time. */
export function timeSince(checkedAt: number | undefined, now = Date.now()): string {
  const minutes = Math.floor((now - (checkedAt ?? now)) / MINUTE_MS)
  if (minutes < 1) return 'just now'
  if (minutes === 1) return '1 minute ago'
  if (minutes < 60) return `${minutes} minutes ago`
  const hours = Math.floor(minutes / 60)
  return hours === 1 ? 'an hour ago' : `${hours} hours ago`
}
