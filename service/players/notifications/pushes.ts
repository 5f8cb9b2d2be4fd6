import type { Device, News, Preferences } from './inbox'

/** The pages whose visitor needs no push about the same thing. */
const SUBJECTS: Record<string, string> = {
  '/portfolio/order/[id]': 'order',
  '/portfolio/parlay/[id]': 'parlay',
  '/groups/[id]': 'group',
  '/player/[id]': 'player',
  '/contests/[engagement_key]': 'engagement',
}

/**
 * How a device hears of news: not at all when the player has turned the category off or is looking at
 * the very thing, without a sound in quiet hours, which account alerts ignore.
 */
export function deliveryTo(
  { status, kind, subject }: Device,
  news: News,
  preferences: Preferences,
  now: Date,
): 'none' | 'silent' | 'loud' {
  if (status !== 'active' || kind !== 'expo') return 'none'
  if (!preferences.matrix[news.category]?.push) return 'none'
  if (subject !== null && subject === subjectOf(news)) return 'none'
  return news.category !== 'account.security' && isQuiet(preferences, now) ? 'silent' : 'loud'
}

function subjectOf({ link }: News): string | undefined {
  const name = link && SUBJECTS[link.pathname]
  return name && `${name}:${Object.values(link.params ?? {})[0]}`
}

function isQuiet({ quiet_start, quiet_end, timezone }: Preferences, now: Date): boolean {
  if (quiet_start === null || quiet_end === null) return false
  const time = new Intl.DateTimeFormat('en-GB', {
    timeZone: timezone,
    hour: '2-digit',
    minute: '2-digit',
  }).format(now)
  const hasBegun = time >= quiet_start
  const isOver = time >= quiet_end
  // Most quiet hours last over midnight.
  return quiet_start <= quiet_end ? hasBegun && !isOver : hasBegun || !isOver
}
