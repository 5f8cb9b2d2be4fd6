import { useNow } from '@quorvex/frame/dates'

/** Time to look a contest over and open it; the minute that shows may be one behind. */
const LEAD_MS = 3 * 60_000

/** What starts sooner would have begun before the contest is open. */
export function useEarliestClose(): number {
  return useNow() + LEAD_MS
}
