import type { Device, News, Preferences } from './inbox'

/**
 * The app reports which of these pages is open, such as "order:88". The player then needs no
 * push notification that links to it.
 */
const SUBJECTS_BY_PAGE: Record<string, string> = {
  '/portfolio/order/[id]': 'order',
  '/portfolio/parlay/[id]': 'parlay',
  '/groups/[id]': 'group',
  '/player/[id]': 'player',
  '/contests/[engagement_key]': 'engagement',
}

/**
 * Returns how a device gets a notification. It gets none if the player has turned the
 * category off, or has the linked page open. During quiet hours it gets a silent one, unless
 * the news is about the account's security.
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
  const name = link && SUBJECTS_BY_PAGE[link.pathname]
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
  // Most quiet hours last past midnight, so that the end is earlier in the day than the start.
  return quiet_start <= quiet_end ? hasBegun && !isOver : hasBegun || !isOver
}
