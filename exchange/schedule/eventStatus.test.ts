/*
 * Checks how a game's status word, start time and period text become a schedule group, a display
 * text and a score flag. A helper builds games around one fixed moment, and tables of cases pass
 * them to the functions under test, so no result depends on when the tests run.
 */
import type { SportsEvent } from '@quorvex/api'
import { gameStatus, periodScores, scheduleGroup, scheduleStatus } from './eventStatus'

const NOW = Date.parse('2026-03-07T20:00:00Z')

/**
 * `details` is spread last, so a case can move the default start, or erase it by passing
 * `undefined`.
 */
function game(status: string | undefined, details: Partial<SportsEvent> = {}): SportsEvent {
  return { event_id: 1, status, scheduled_datetime: '2026-03-08T01:30:00Z', ...details }
}

// The second and third rows both start a minute before `NOW` and so count as live, but without a
// status the score stays hidden.
test.each([
  ['scheduled', {}, 'upcoming', 'the start', false],
  ['scheduled', { scheduled_datetime: '2026-03-07T19:59:00Z' }, 'live', 'Live', true],
  [undefined, { scheduled_datetime: '2026-03-07T19:59:00Z' }, 'live', 'Live', false],
  ['Scheduled', { scheduled_datetime: undefined }, 'upcoming', 'the start', false],
  ['InProgress', { time_detail: ' Q3   4:12 ' }, 'live', 'Q3 4:12', true],
  ['live', { time_detail: 'Scheduled' }, 'live', 'Live', true],
  ['complete', { time_detail: 'Final' }, 'final', 'Final', true],
  ['POSTPONED', {}, 'final', 'Postponed', false],
  ['unnecessary', {}, 'final', 'Cancelled', false],
])(
  'a game with the status "%s" and %j is in the group "%s" and shows "%s"',
  (status, details, group, text, showScore) => {
    const event = game(status, details)
    expect(scheduleGroup(event, NOW)).toBe(group)
    expect(scheduleStatus(event, () => 'the start', NOW)).toMatchObject({
      text,
      showScore,
      live: group === 'live',
    })
  },
)

test.each([
  ['final', true],
  ['live', false],
  ['postponed', true],
  [undefined, false],
])('a game with the status "%s" is closed for orders: %s', (status, closed) => {
  expect(gameStatus({ event_id: 1, status }).closed).toBe(closed)
})

test('the score is listed for each period that has begun', () => {
  // Period 2 comes first and lacks a home score, which shows both the sorting and the 0 for a
  // missing score.
  const event = game('live', {
    event_scoring: [
      { period: 2, away_period_score: 7, status: 'active' },
      { period: 1, away_period_score: 3, home_period_score: 10, status: 'complete' },
      { period: 3, status: 'not_started' },
    ],
  })
  expect(periodScores(event)).toEqual([
    { period: 1, away: 3, home: 10, active: false },
    { period: 2, away: 7, home: 0, active: true },
  ])
})
