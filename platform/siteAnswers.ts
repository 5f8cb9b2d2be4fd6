import { within } from './pause'

/** By then, whoever asked has other things to do. */
const LONGEST_ANSWER_MS = 10_000

/** In a browser: whether the page would come if it were loaded anew. Without an answer, loading it loses the app. */
export async function siteAnswers(): Promise<boolean> {
  const asked = fetch(location.href, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
  return (await within(LONGEST_ANSWER_MS, asked)) ?? false
}
