/*
 * Checks that links survive the round trip: a title becomes a slug, the slug goes into a path, and
 * the id can be read back from that path. The parsers also get malformed input, which must give
 * null and not an exception.
 */
import { buildPath, parseEngagementKey, parseSlugId, slugify } from './links'

const LONG = 'Northside Rovers vs. Harbour City Athletic: Championship Final Replay 2025-02-09'

// The last two rows lie on either side of the shortest allowed cut. A hyphen at index 16 is
// ignored, so 64 characters stay, 47 of them b's. At index 17 the slug ends there.
test.each([
  ['Hello,  World!!', 'hello-world'],
  ['Crème Brûlée Cup — Día 1', 'creme-brulee-cup-dia-1'],
  ['!!!', ''],
  [LONG, 'northside-rovers-vs-harbour-city-athletic-championship-final'],
  [`${'a'.repeat(16)}-${'b'.repeat(60)}`, `${'a'.repeat(16)}-${'b'.repeat(47)}`],
  [`${'a'.repeat(17)}-${'b'.repeat(60)}`, 'a'.repeat(17)],
])('slugify turns "%s" into "%s"', (text, slug) => {
  expect(slugify(text)).toBe(slug)
})

test.each([
  ['order', { id: 123, title: 'Northside to win' }, '/social/order/northside-to-win-o123'],
  ['order', { id: 123 }, '/social/order/o123'],
  ['market', { id: 7 }, '/markets/market/7'],
  ['market', { id: 7, title: 'Total', game: { id: 5 } }, '/markets/-g5/total-m7'],
  [
    'contest',
    { id: 44, title: 'Office Pool', type: 'squares' },
    '/contests/squares/office-pool-44',
  ],
  ['leaderboard', { id: 44 }, '/contests/contest/44/leaderboard'],
] as const)(
  'the link to the %s %j is %s, from which the id can be parsed',
  (kind, target, path) => {
    expect(buildPath(kind, target)).toBe(path)
    // The id is in the segment before "/leaderboard", so that suffix goes first.
    expect(parseSlugId(path.replace('/leaderboard', '').split('/').at(-1))).toBe(String(target.id))
  },
)

test.each([
  [['a-o5', 'b-o6'], '5'],
  ['abc%20def-o7', '7'],
  ['ab12', null],
  ['team-12a', null],
  ['O123', null],
  ['%', null],
  [undefined, null],
])('parseSlugId(%j) returns %j', (param, id) => {
  expect(parseSlugId(param)).toBe(id)
})

test.each([
  ['squares%3A12', { type: 'squares', id: '12' }],
  ['squares:12:x', { type: 'squares', id: '12' }],
  ['squares:', null],
  [':12', null],
  ['%:1', null],
])('parseEngagementKey("%s") returns %j', (key, parts) => {
  expect(parseEngagementKey(key)).toEqual(parts)
})
