/*
 * Runs each tournament in one table through both `isFutureTournament` and `describeTournament`, so
 * a change to the rule shows up in the card's text too.
 */
import type { Tournament } from '@quorvex/api'
import { describeTournament } from './TournamentCard'
import { isFutureTournament } from './tournaments'

// The clock is fixed because the wording depends on the distance from now: the next day reads "Fri
// 7:30 PM", while nine days ahead adds the date, "Sat, Mar 14 · 7:30 PM".
beforeEach(() => jest.useFakeTimers({ now: new Date('2026-03-05T12:00:00') }))
afterEach(() => jest.useRealTimers())

test.each<[Partial<Tournament>, boolean, string]>([
  [{ futures_market_count: 3 }, true, '3 futures markets'],
  [{ futures_market_count: 1, match_count: 1 }, false, '1 futures market · 1 match'],
  [
    { futures_market_count: 1, match_count: 4, tournament_type: 'future' },
    true,
    '1 futures market · 4 matches',
  ],
  [{ tournament_type: 'future' }, true, 'No markets yet'],
  [{}, false, 'Nothing open to trade yet'],
  [
    { match_count: 2, next_match_datetime: '2026-03-06T19:30:00' },
    false,
    '2 matches · next Fri 7:30 PM',
  ],
  [
    { match_count: 1, next_match_datetime: '2026-03-14T19:30:00' },
    false,
    '1 match · next Sat, Mar 14 · 7:30 PM',
  ],
])(
  'a tournament with %j is traded as a future: %s, and its card says "%s"',
  (details, isFuture, summary) => {
    const tournament = { contest_id: '1', ...details }
    expect(isFutureTournament(tournament)).toBe(isFuture)
    expect(describeTournament(tournament)).toBe(summary)
  },
)
