import { LONGEST_CALL_MS } from '@quorvex/api'

/** A write as it left the device. */
export type Sent = {
  /** No two have the same. */
  id: string
  /** By the device's clock, which tells how long ago it was … */
  leftAt: number
  /** … and by the service's, as its records tell the time. */
  leftAtThere: number
  /** What it looks like stood already in these records. Absent when nobody had read them. */
  known?: string[]
}

/** A record that a write like this one has left. */
export type Trace<Answer> = {
  /** No two writes leave traces of the same name. Absent where there is but one to leave. */
  name?: string
  /** When the service wrote it, where it tells: by its own clock. */
  at?: number
  /** What the service would have answered. */
  answer: Answer
}

export type Finding<Answer> =
  | { is: 'done'; trace: Trace<Answer> }
  /** It may still be under way. */
  | { is: 'open' }
  /** It wasn't done, and won't be. */
  | { is: 'nothing' }
  /** There is something like it, and nobody can tell whose it is. */
  | { is: 'unclear' }

/** Nobody knows the service's clock better than that. */
const CLOCK_SLACK_MS = 60_000

/** A game that is over leaves the player's records: what isn't there so much later may have been. */
const RECORDS_TELL_FOR_MS = 3_600_000

/**
 * What became of a write, by the records as they were read at `readAt`: all that looks like it, of which
 * other writes have claimed some.
 */
export function findingOf<Answer>(
  { leftAt, leftAtThere, known }: Sent,
  traces: Trace<Answer>[],
  claimed: string[],
  readAt: number,
): Finding<Answer> {
  const free = traces.filter(
    ({ name }) => name === undefined || !(claimed.includes(name) || known?.includes(name)),
  )
  const own = free.find(
    ({ name, at = leftAtThere }) =>
      name === undefined || (known !== undefined && at > leftAtThere - CLOCK_SLACK_MS),
  )
  if (own) return { is: 'done', trace: own }
  const age = readAt - leftAt
  if (age < LONGEST_CALL_MS) return { is: 'open' }
  return { is: free.length > 0 || age > RECORDS_TELL_FOR_MS ? 'unclear' : 'nothing' }
}
