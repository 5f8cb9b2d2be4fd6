/*
 * Checks the steps that narrow a league's games: deriving the team filters, applying a filter,
 * searching by text and choosing the day to show. The filter and search tests share three small
 * games, and compare only the ids that are left, in their order.
 */
import type { SportsEvent, SportsTeam } from '@quorvex/api'
import { nearestDay } from './days'
import { applyGameSearch, applyTeamFilters, deriveTeamFilters } from './teamFilters'

function team(name: string, division: string, sub_division: string, rank?: number): SportsTeam {
  return { name, division, sub_division, rank, city: `${name} City` }
}

const KITES = team('Kites', 'Upper', 'East')
const OWLS = team('Owls', 'Upper', 'West', 4)
const CROWS = team('Crows', 'Lower', 'South')

/**
 * The last game has no home team, so each function must cope with a missing side.
 */
const GAMES: SportsEvent[] = [
  { event_id: 1, away: KITES, home: OWLS },
  { event_id: 2, away: CROWS, home: KITES, title: 'Clásico Łódź' },
  { event_id: 3, away: CROWS },
]

const idsOf = (games: SportsEvent[]) => games.map(({ event_id }) => event_id)

test('the divisions and conferences of the listed games are offered as filters, with their number of games', () => {
  // Games are counted, not teams: both teams of game 1 are in "Upper", yet with game 2 the count
  // is 2, not 3. Equal counts are listed by name.
  expect(deriveTeamFilters(GAMES)).toEqual({
    hasRanked: true,
    groups: [
      { value: 'div:Lower', label: 'Lower', kind: 'division', count: 2 },
      { value: 'div:Upper', label: 'Upper', kind: 'division', count: 2 },
      { value: 'conf:East', label: 'East', kind: 'conference', count: 2, parent: 'Upper' },
      { value: 'conf:South', label: 'South', kind: 'conference', count: 2, parent: 'Lower' },
      { value: 'conf:West', label: 'West', kind: 'conference', count: 1, parent: 'Upper' },
    ],
  })
  expect(deriveTeamFilters([{ event_id: 3, away: CROWS }]).groups).toEqual([])
})

// Games 1 and 2 have a team in "East", but only game 1 has a ranked one. A group without a known
// prefix filters nothing.
test.each([
  [{ group: 'div:Lower', rankedOnly: false }, [2, 3]],
  [{ group: 'conf:East', rankedOnly: true }, [1]],
  [{ group: 'of an old link', rankedOnly: false }, [1, 2, 3]],
])('the team filter %j keeps the games %j', (filter, ids) => {
  expect(idsOf(applyTeamFilters(GAMES, filter))).toEqual(ids)
})

// The words of a query may match different teams of a game, in any order.
test.each([
  ['crows  kites CITY', [2]],
  ['CLASICO lodz', [2]],
  ['  ', [1, 2, 3]],
  ['heron', []],
])('a search of the schedule for "%s" finds the games %j', (query, ids) => {
  expect(idsOf(applyGameSearch(GAMES, query))).toEqual(ids)
})

test.each([
  [['2026-03-05', '2026-03-09'], '2026-03-09'],
  [['2026-03-01', '2026-03-05'], '2026-03-05'],
  [['2026-03-05', '2026-03-07'], '2026-03-07'],
  [[], '2026-03-07'],
])('if there are games on %j, the day shown for March 7 is %s', (days, day) => {
  expect(nearestDay(days, '2026-03-07', '2026-03-07')).toBe(day)
})
