import { within } from './pause'

/** By then, whoever asked has other things to do. */
const LONGEST_ANSWER_MS = 10_000

/**
 * In a browser: the page as it would come if it were loaded anew. Without an answer, loading it loses the app.
 */
export function pageOnSite(): Promise<string | undefined> {
  const asked = fetch(location.href, { cache: 'no-store' }).then(answer =>
    answer.ok ? answer.text() : undefined,
  )
  return within(LONGEST_ANSWER_MS, asked).catch(() => undefined)
}
