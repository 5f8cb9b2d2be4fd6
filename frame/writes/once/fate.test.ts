/*
 * Runs `findingOf` over a table of cases, each with a write, the records read, the names that
 * others have claimed and the seconds between leaving and reading, and compares only the verdict.
 */
import { findingOf, type Sent, type Trace } from './fate'

const PRESSED = Date.parse('2026-03-05T12:00:00Z')
const trace = (name: string | undefined, seconds?: number): Trace<string> => ({
  name,
  at: seconds === undefined ? undefined : PRESSED + seconds * 1_000,
  answer: 'it',
})
/** The device's clock is minutes off. */
const sent = (known?: string[]): Sent => ({
  id: 'order',
  leftAt: PRESSED + 600_000,
  leftAtThere: PRESSED,
  known,
})

// The times sit close to the limits: at 29.9 seconds a call may still last, at 30 none can, and
// 3,601 is just past the hour that records tell for. A record from 600 seconds before is beyond
// the minute of clock slack, so it can't be the write’s own, yet it still leaves doubt.
test.each<[string, Sent, Trace<string>[], string[], number, string]>([
  ['shows it', sent([]), [trace('new', 7)], [], 8, 'done'],
  ['shows it without a time', sent([]), [trace('new')], [], 1, 'done'],
  ['shows the one that there can be', sent(), [trace(undefined)], [], 1, 'done'],
  ['shows only what stood before', sent(['old']), [trace('old')], [], 8, 'open'],
  ['shows only another write’s', sent([]), [trace('other', 3)], ['other'], 8, 'open'],
  ['shows nothing while a call may last', sent([]), [], [], 29.9, 'open'],
  ['shows nothing once no call can last', sent([]), [], [], 30, 'nothing'],
  ['shows nothing when a game may be over since', sent([]), [], [], 3_601, 'unclear'],
  ['shows only others’ by then', sent(['old']), [trace('old'), trace('b')], ['b'], 30, 'nothing'],
  ['shows one that is too old to be it', sent([]), [trace('older', -600)], [], 30, 'unclear'],
  ['shows one, and nobody knows what stood before', sent(), [trace('a', 1)], [], 30, 'unclear'],
])('a record that %s', (_case, write, traces, claimed, seconds, expected) => {
  expect(findingOf(write, traces, claimed, write.leftAt + seconds * 1_000).is).toBe(expected)
})
