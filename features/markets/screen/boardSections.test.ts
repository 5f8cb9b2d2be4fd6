/*
 * Checks how contests, games and tournaments become the board's sections and items, and how the
 * top futures are ranked. The builders make contests with just the fields that a case needs, and
 * the fixtures differ mainly in whether they have a market that makes them a future.
 */
import type { BoardContest, MarketDefinition, SportsEvent, Tournament } from '@quorvex/api'
import { futureItems, gameSections, popularItems, tournamentSections } from './boardSections'
import { topFutures } from './TopFutures'

const FUTURE: MarketDefinition = { market_id: 201, event_type: 'tournament' }
/**
 * Takes the id as a string, because isFuture converts market ids before it looks them up.
 */
const getDef = (id: string) => (id === '201' ? FUTURE : undefined)

function contest(
  contest_id: number,
  contest_type: BoardContest['contest_type'],
  details: Partial<BoardContest> = {},
): BoardContest {
  return { contest_id, contest_type, ...details }
}

function match(contest_id: number, hour: number, parent?: BoardContest['parent']) {
  // The hour isn't padded, so pass two digits: 9 would give T9:00:00Z, which isn't a valid ISO
  // time.
  return contest(contest_id, 'match', { parent, scheduled_datetime: `2026-03-07T${hour}:00:00Z` })
}

const CUP = contest(1, 'tournament', { markets: [{ market_id: 201 }] })
const OPEN = contest(2, 'tournament')
const LATER = contest(3, 'tournament')

test('matches are grouped by tournament, the next to start first', () => {
  const contests = [
    match(13, 15),
    match(11, 12, { contest_id: 2, title: 'Harbor Open' }),
    match(12, 20, { contest_id: 2, title: 'Harbor Open' }),
    CUP,
    OPEN,
    LATER,
  ]
  // Match 11 starts first, at 12:00, so its tournament leads, although match 12 at 20:00 is later
  // than match 13 at 15:00. OPEN is the parent of two matches and CUP is a future, which leaves
  // LATER as upcoming.
  expect(tournamentSections(contests, getDef)).toEqual([
    {
      title: 'Harbor Open',
      items: [
        { kind: 'match', id: '11' },
        { kind: 'match', id: '12' },
      ],
    },
    { title: 'Matches', items: [{ kind: 'match', id: '13' }] },
    { title: 'Upcoming', items: [{ kind: 'upcoming', id: '3' }] },
  ])
})

test('a tournament is shown with prices if it is on the board, and otherwise with a summary', () => {
  const summary: Tournament = { contest_id: '2' }
  const other = contest(4, 'tournament', { markets: [{ market_id: 201 }] })
  // Summaries come first, in their own order. Contest 4 is on the board but has no summary, so it
  // is appended.
  expect(futureItems([OPEN, CUP, other], [summary, { contest_id: '1' }], getDef)).toEqual([
    { kind: 'tournament', id: '2', tournament: summary },
    { kind: 'future', id: '1' },
    { kind: 'future', id: '4' },
  ])
})

test('the games of a day are grouped by status, and keep their order within each group', () => {
  const games: SportsEvent[] = [
    { event_id: 1, status: 'scheduled', scheduled_datetime: '2026-03-07T20:00:00Z' },
    { event_id: 2, status: 'final' },
    { event_id: 3, status: 'postponed' },
  ]
  // At noon, game 1 is still eight hours away. No game is live, so that group is dropped instead
  // of being returned empty.
  const sections = gameSections(games, Date.parse('2026-03-07T12:00:00Z'))
  expect(sections.map(({ title, items }) => [title, items.map(({ id }) => id)])).toEqual([
    ['Upcoming', ['1']],
    ['Final', ['2', '3']],
  ])
})

test('a popular game without a sports event is left out', () => {
  const event = { event_id: 7 }
  const contests = [contest(6, 'team'), CUP, contest(7, 'team'), match(8, 12)]
  // Contest 6 finds no event with its id. Tournaments and matches don't need one, and the order of
  // the contests is kept.
  expect(popularItems(contests, [event])).toEqual([
    { kind: 'future', id: '1' },
    { kind: 'game', id: '7', event },
    { kind: 'match', id: '8' },
  ])
})

test('futures are sorted by the money offered on them, then featured ones first, then by their start', () => {
  const future = (contest_id: string, details: Partial<Tournament>) => ({
    contest_id,
    tournament_type: 'future',
    ...details,
  })
  const tournaments = [
    future('later', { scheduled_datetime: '2026-05-01' }),
    future('sooner', { scheduled_datetime: '2026-04-01' }),
    future('featured', { hero: true }),
    future('deep', { liquidity: 5 }),
    { contest_id: 'no future', liquidity: 99 },
  ]
  // Missing liquidity counts as 0, so 5 is enough for the first place. The entry with 99 has no
  // tournament type and is filtered out before sorting.
  expect(topFutures(tournaments).map(({ contest_id }) => contest_id)).toEqual([
    'deep',
    'featured',
    'sooner',
    'later',
  ])
})
