import { within } from './pause'

/** After this time, the site counts as unreachable. */
const LONGEST_ANSWER_MS = 10_000

/**
 * Only for browsers: fetches the current page's HTML as a reload would get it. Returns undefined if that
 * fails: then a reload would leave the player without the app.
 */
export function pageOnSite(): Promise<string | undefined> {
  const asked = fetch(location.href, { cache: 'no-store' }).then(answer =>
    answer.ok ? answer.text() : undefined,
  )
  return within(LONGEST_ANSWER_MS, asked).catch(() => undefined)
}
