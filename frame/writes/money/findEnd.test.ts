/*
 * Checks `findingOf` on fixed times, with no records fetched and no clock read. Two clocks are in
 * play: traces and `leftAtThere` follow the service, while `leftAt`, `failedAt` and the time of
 * reading follow a device that runs 600 seconds ahead.
 */
import { findingOf } from './findEnd'
import type { OpenWrite, Trace } from './moneyWrite'

const PRESSED = Date.parse('2026-03-05T12:00:00Z')
const trace = (name: string | undefined, seconds?: number): Trace<string> => ({
  name,
  at: seconds === undefined ? undefined : PRESSED + seconds * 1_000,
  answer: 'it',
})
/** The device's clock is minutes off. */
const sent = (known?: string[], failedAfter?: number): OpenWrite => ({
  id: 'order',
  playerId: '7',
  kind: 'buy',
  trail: {},
  about: 'a game',
  leftAt: PRESSED + 600_000,
  leftAtThere: PRESSED,
  known,
  failedAt: failedAfter === undefined ? undefined : PRESSED + 600_000 + failedAfter * 1_000,
})

// The number is the seconds from sending to reading. With a failure at second 1, reading at 10
// leaves 9 seconds, within the 10 allowed for late records, so it stays open; at 12 it is 11, and
// nothing was done. The trace at -600 lies outside the 60 seconds of clock slack. In the last row
// an unexplained trace keeps the write open despite the failure.
test.each<[string, OpenWrite, Trace<string>[], number, string]>([
  ['shows it', sent([]), [trace('new', 7)], 8, 'done'],
  ['shows it without a time', sent([]), [trace('new')], 1, 'done'],
  ['shows the one that there can be', sent(), [trace(undefined)], 1, 'done'],
  ['shows only what stood before', sent(['old']), [trace('old')], 8, 'open'],
  ['shows one that is too old to be it', sent([]), [trace('older', -600)], 30, 'open'],
  ['shows one, and nobody knows what stood before', sent(), [trace('a', 1)], 30, 'open'],
  ['shows nothing, however late', sent([]), [], 100_000, 'open'],
  ['shows nothing a moment after a failure was answered', sent([], 1), [], 10, 'open'],
  [
    'shows nothing well after a failure was answered',
    sent(['old'], 1),
    [trace('old')],
    12,
    'nothing',
  ],
  ['shows nobody knows whose after such a failure', sent(undefined, 1), [trace('a')], 12, 'open'],
])('a record that %s', (_case, write, traces, seconds, expected) => {
  expect(findingOf(write, traces, write.leftAt + seconds * 1_000).is).toBe(expected)
})
