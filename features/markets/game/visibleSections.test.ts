/*
 * Checks how a search narrows what the game page lists, from a contest fixture and a query to
 * plain strings that are easy to compare. One table of cases runs visibleSections on a game and on
 * a tournament, and flattens the result to "label: outcomes". A separate test covers matchesIn,
 * which picks out matches and sorts them. The fixtures share their participants, and the ids in
 * their sides must agree with those.
 */
import type { BoardContest, MarketDefinition } from '@quorvex/api'
import { matchesIn, visibleSections } from './visibleSections'

/**
 * Market 3 of the game has no entry here, so getDef returns undefined for it and the code has to
 * cope with that.
 */
const DEFINITIONS: Record<string, MarketDefinition> = {
  1: { market_id: 1, type: 'Winner', market_group: 'main' },
  2: { market_id: 2, type: 'Stat', stat_label: 'Points', level: 'athlete' },
}
const getDef = (id: string) => DEFINITIONS[id]

const participants = [
  { id: 7, name: 'Harbor Kites' },
  { id: 8, name: 'Mesa Owls' },
]

/**
 * Market 1 is found through its teams and market 2 through its athletes, so each query below
 * reaches one of the two. Market 3 has no sides and must stay out even when the query is empty.
 */
const game: BoardContest = {
  contest_id: 42,
  contest_type: 'team',
  participants,
  athletes: [
    { athlete_id: 21, name: 'Ada Pike', position: 'G' },
    { athlete_id: 22, name: 'Bo Reed', position: 'C' },
  ],
  markets: [
    {
      market_id: 1,
      sides: [
        { side: 'away', side_type: 'team', side_id: 7 },
        { side: 'home', side_type: 'team', side_id: 8 },
      ],
    },
    { market_id: 2, level: 'athlete', supported_positions: ['G', 'C'] },
    { market_id: 3, description: 'Nothing to take yet', sides: [] },
  ],
}

/**
 * The flatMap gives four sides: yes and no for id 7, then yes and no for id 8. Being a tournament
 * with such sides makes the market an outright, where a search for "owls" keeps two of the four,
 * while a plain market keeps both opponents.
 */
const title: BoardContest = {
  contest_id: 43,
  contest_type: 'tournament',
  participants,
  markets: [
    {
      market_id: 1,
      sides: participants.flatMap(({ id }) =>
        ['yes', 'no'].map(side => ({ side, side_type: 'team', side_id: id })),
      ),
    },
  ],
}

// Queries are in lower case because matchesQuery normalizes the texts but compares the query as it
// is given.
test.each([
  [
    'all markets with outcomes, if the query is empty',
    game,
    '',
    ['Winner: away home', 'Points: Ada Pike, Bo Reed'],
  ],
  ['a market by its name, with all of its outcomes', game, 'point', ['Points: Ada Pike, Bo Reed']],
  ['an athlete by their name', game, 'ada', ['Points: Ada Pike']],
  ['athletes by their position', game, 'c', ['Points: Bo Reed']],
  ['a team by its name, together with its opponent', game, 'kites', ['Winner: away home']],
  ['a single participant of a tournament', title, 'owls', ['Winner: yes no']],
  ['nothing for an unknown word', game, 'hockey', []],
])('a search on the game page finds %s', (_what, contest, query, expected) => {
  // Section keys and titles are dropped here, so a case fixes the order and content of the entries
  // but not their grouping.
  const found = visibleSections(contest, query, getDef).flatMap(({ entries }) =>
    entries.map(entry =>
      entry.kind === 'players'
        ? `${entry.label}: ${entry.rows.map(({ name }) => name).join(', ')}`
        : `${entry.label}: ${entry.cells.map(({ side }) => side).join(' ')}`,
    ),
  )
  expect(found).toEqual(expected)
})

test('matches are sorted by their start, and found by the names of their participants', () => {
  const match = (contest_id: number, scheduled_datetime: string, name: string): BoardContest => ({
    contest_id,
    contest_type: 'match',
    scheduled_datetime,
    participants: [{ id: contest_id, name }],
  })
  // The tournament itself must be filtered out, and match 2 starts a day before match 1, so the
  // expected order is the reverse of the input.
  const contests = [
    title,
    match(1, '2027-03-02T12:00:00Z', 'Ada Pike'),
    match(2, '2027-03-01T12:00:00Z', 'Bo Reed'),
  ]
  expect(matchesIn(contests, '').map(({ contest_id }) => contest_id)).toEqual([2, 1])
  expect(matchesIn(contests, 'ada').map(({ contest_id }) => contest_id)).toEqual([1])
})
