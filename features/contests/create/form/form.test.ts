/*
 * Tests the form logic without rendering anything: the issues it reports, the closing times it
 * works out and the request it builds. All times are offsets from one fixed moment that is passed
 * in as the current time, so the results don't depend on the clock. The cases start from one
 * valid-looking contest and change a few fields, which means that the defaults of the form are
 * part of what each case checks.
 */
import type { ContestSelection } from '../selections/selections'
import { competitionClosingTimes } from './closing'
import { type ContestFields, type CreateExtras, EMPTY_EXTRAS, emptyShared } from './fields'
import { formIssues } from './issues'
import { payloadOf } from './payload'

const HOUR = 3_600_000
const NOW = Date.parse('2026-12-23T12:00:00Z')

/** One side of a market whose game starts in `startsIn` hours. */
const selection = (market: number, startsIn: number): ContestSelection => ({
  order_context_hash: `team:1:${market}:home:team:1:0`,
  title: 'Comets to win',
  subtitle: 'Comets @ Foxes',
  priced: false,
  contest_id: '1',
  contest_type: 'team',
  contest_title: 'Comets @ Foxes',
  market_id: String(market),
  scheduled_datetime: new Date(NOW + startsIn * HOUR).toISOString(),
})

/**
 * The first market starts in one hour, the second in two, and so on. They belong to one game but
 * have different market ids, so each allows a pick of its own.
 */
const markets = (count: number) => Array.from({ length: count }, (_, at) => selection(at, at + 1))

type Changes = Partial<ContestFields['shared'] & CreateExtras>

/**
 * Spreads `changes` into both halves, so a case can override a field without saying which half it
 * lives in. They come last and therefore win over the three default markets too.
 */
function contest(type: ContestFields['type'], changes: Changes = {}): ContestFields {
  const shared = { ...emptyShared(NOW), title: 'Pool', description: 'For friends', ...changes }
  return { type, shared, extras: { ...EMPTY_EXTRAS, selections: markets(3), ...changes } }
}

/**
 * The default closing time is two days ahead, but three picks from three markets need entries to
 * close by the first start. A pick'em that should have no issues therefore passes `closingIn(1)`.
 */
const closingIn = (hours: number) => ({
  scheduled_datetime: new Date(NOW + hours * HOUR).toISOString(),
})

test.each<[string, ContestFields, RegExp[]]>([
  ['a missing format', contest(undefined), [/^Pick a contest type$/]],
  ['a complete pick’em', contest('competition', closingIn(1)), []],
  [
    'a name that consists of spaces',
    contest('competition', { title: ' ', ...closingIn(1) }),
    [/^A name/],
  ],
  [
    'words instead of numbers',
    contest('competition', { capacity: 'ten', entry_cost: 'free', max_pick_count: 'all' }),
    [/^Capacity/, /^Entry cost/, /at least one pick/],
  ],
  [
    'more picks than markets',
    contest('competition', { max_pick_count: '5' }),
    [/^You're asking for 5 picks from 3 markets/],
  ],
  [
    'several picks from a single market',
    contest('competition', { selections: markets(1) }),
    [/only make one market/],
  ],
  [
    'entries that close after the second of three starts',
    contest('competition', { max_pick_count: '2', ...closingIn(3) }),
    [/after the 2nd market starts, so nobody could complete 2 picks/],
  ],
  ['a closing time in the past', contest('competition', closingIn(-1)), [/must be in the future/]],
  [
    'a wager contest without a balance, which only the service checks',
    contest('competition', { competition_type_id: '2', initial_balance: '', ...closingIn(1) }),
    [],
  ],
  [
    'free squares without a game',
    contest('squares', { entry_cost: '0' }),
    [/^Choose the game/, /minimum bid above zero/],
  ],
])('the form reports the right issues for %s', (_what, fields, messages) => {
  const found = formIssues(fields, { codeAvailable: true, now: NOW })
  // Compares the whole list, so an extra issue, a missing one or a different order fails. Issues
  // of the shared fields come before those of the type.
  expect(found.map(({ message }) => message)).toEqual(messages.map(expect.stringMatching))
})

test('the auction of a squares board has to close within ten minutes of kickoff', () => {
  const issuesAt = (kickoff: number) => {
    const game = { event_id: '7', kickoff }
    const fields = contest('squares', { game, entry_cost: '0.50', ...closingIn(1) })
    return formIssues(fields, { codeAvailable: true, now: NOW }).length
  }
  // Entries stay fixed at one hour while kickoff moves back. Exactly 600,000 ms apart is still
  // allowed; one millisecond more is not.
  expect(issuesAt(NOW + HOUR - 600_000)).toBe(0)
  expect(issuesAt(NOW + HOUR - 600_001)).toBe(1)
})

// Unless a case brings its own selections, six markets start 1 to 6 hours ahead. When the fourth
// starts, only two are left, too few for three picks, so entries close at 4. One hour earlier
// gives 3, and a wager contest runs until the last start, 6.
test.each<[string, Changes, number | undefined]>([
  ['the start that leaves fewer markets than picks', {}, 4],
  [
    'an hour before the latest possible time, if the organiser chooses so',
    { close_offset: '1h' },
    3,
  ],
  ['the first start, if the organiser chooses so', { close_offset: 'first' }, 1],
  ['the last start in a wager contest', { competition_type_id: '2' }, 6],
  ['no set time if there are too few markets', { max_pick_count: '7' }, undefined],
  [
    'the only start that is still ahead',
    { selections: [selection(0, -9), selection(1, 2)], max_pick_count: '2' },
    2,
  ],
  [
    'the last start in a wager contest with a live game',
    { selections: [selection(0, -1), selection(1, 2), selection(2, 5)], competition_type_id: '2' },
    5,
  ],
  [
    'no set time if the only selection is in progress',
    { selections: [selection(0, -9)] },
    undefined,
  ],
])('entries close at %s', (_what, changes, hours) => {
  const { extras } = contest('competition', { selections: markets(6), ...changes })
  // `hours &&` passes `undefined` through for the cases in which no closing time exists.
  expect(competitionClosingTimes(extras, NOW).impliedClose).toBe(hours && NOW + hours * HOUR)
})

test('a full entry can be made until entries close, whatever the start times are', () => {
  for (let seed = 0; seed < 50; seed++) {
    // A formula instead of random numbers, so that a failure can be repeated. It gives one to
    // seven starts, 1 to 9 hours ahead, unsorted and sometimes equal.
    const starts = Array.from(
      { length: 1 + (seed % 7) },
      (_, at) => 1 + (((seed + 3) * (at + 5)) % 9),
    )
    const selections = starts.map((hours, market) => selection(market, hours))
    for (let picks = 1; picks <= starts.length; picks++) {
      const wanted = { selections, max_pick_count: String(picks) }
      // If no time is returned, 0 lies before all the starts, so both counts below are full and
      // the check fails instead of passing unnoticed.
      const close = competitionClosingTimes({ ...EMPTY_EXTRAS, ...wanted }, NOW).impliedClose ?? 0
      // A market that starts exactly at `at` no longer counts.
      const left = (at: number) => starts.filter(hours => NOW + hours * HOUR > at).length
      // Proves that the time is the latest possible, not merely a possible one. For starts at 1, 3
      // and 3 hours and two picks it has to be 3: just before, two markets are left, and at 3
      // none.
      expect([left(close - 1) >= picks, left(close) >= picks]).toEqual([true, false])
    }
  }
})

test('the request has the same values as the form', () => {
  // Typed the way people write amounts: the symbol and the comma must go, and 2.505 must round up
  // to 2.51.
  const terms = { entry_cost: '$2.505', capacity: '1,200', invite_only: true }
  // Closes after ten days; the end is then expected nine days after that.
  const late = contest('competition', { ...terms, ...closingIn(240) })
  expect(payloadOf(late, NOW)).toMatchObject({
    max_players: 1200,
    invite_only: true,
    market_type: 'FOR_MONEY',
    buy_in: 2.51,
    required_picks: 3,
    starting_balance: 0,
    // The contest ends after its entries close, even if they close late.
    end_datetime: new Date(NOW + (240 + 9 * 24) * HOUR).toISOString(),
  })
  const game = { event_id: '7', kickoff: NOW }
  // A code that consists of a space has to count as no code.
  const board = contest('squares', { game, entry_cost: '0.50', competition_code: ' ' })
  expect(payloadOf(board, NOW)).toMatchObject({
    event_id: '7',
    square_price: 0.5,
    board_code: undefined,
  })
})
