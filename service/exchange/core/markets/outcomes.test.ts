/*
 * Checks that keys written out field by field resolve to outcomes whose own key is identical. Each
 * case schedules a contest in a fresh world, opens its markets, fills the real ids into a pattern,
 * then looks up the result and three near misses.
 */
import { leagueById, scheduleContest } from '@quorvex/service/sports'
import { createWorld } from '@quorvex/service/world'
import { openMarkets } from './games'
import { findOutcome, resolveOutcome } from './outcomes'

// The app builds these keys itself, so the service's keys must match them character for character.
test.each([
  ['team', 'ID:101:away:team:A:0', 'a winner'],
  ['team', 'ID:102:home:team:B:-3.5', 'a spread, with its own side’s line'],
  ['team', 'ID:103:over:side:over:47.5', 'a total'],
  ['team', 'ID:105:under:side:under:24.5', 'the home team’s total'],
  ['team', 'ID:111:over:athlete:QB:245.5', 'an athlete’s total'],
  ['tournament', 'ID:201:yes:team:A:0', 'an outright'],
] as const)('a %s outcome is found by the key %s (%s)', (contest_type, pattern, _what) => {
  const world = createWorld()
  const league = leagueById('11')
  if (!league) throw new Error('There is no such league')
  const competitors = league.competitors.slice(0, 2)
  const starts_at = world.clock.now() + 60_000
  const contest = scheduleContest(world, { contest_type, league, competitors, starts_at })
  openMarkets(world, contest)
  const [away, home] = competitors
  const key = `${contest_type}:${pattern}`
    .replace('ID', contest.contest_id)
    .replace(':A:', `:${away?.id}:`)
    .replace(':B:', `:${home?.id}:`)
    .replace('QB', away?.athletes[0]?.athlete_id ?? '')
  // For the home side at -3.5, the lookup builds a pair whose first line is 3.5, and negating that
  // for the second outcome gives -3.5 again.
  expect(findOutcome(world, key)?.key).toBe(key)
  for (const other of [
    `${key}0`,
    key.replace(/[^:]+$/, '0.3'),
    key.replace(/:1\d\d:|:201:/, ':999:'),
  ]) {
    // An appended 0 still parses to the same number, so only the comparison of keys in
    // `findOutcome` rejects it. 0.3 isn't a valid line, and 999 isn't a market.
    expect(findOutcome(world, other)).toBeUndefined()
  }
  expect(resolveOutcome(world, '')).toBeUndefined()
})
