/*
 * Checks the path from a portfolio entry to the figures on the screen: toSettledRow derives the
 * result and the profit, groupByDay sorts rows into local days, and runningSeries and summarize
 * add them up. Dates are built from local parts, so the expectations hold in any time zone.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { toSettledRow } from '@quorvex/exchange/holdings'
import { monthTitle, monthWindow } from './months'
import { groupByDay, runningSeries, summarize } from './settled'

/**
 * Fills in only the context hash, so each test names just the fields that matter to it.
 */
function settled(fields: Partial<PortfolioEntry>): PortfolioEntry {
  return { order_context_hash: 'team:1:2:home:team:3:0', ...fields }
}

// The profit is the net winnings plus the cash from sales, minus the investment: 8 + 5 − 10 = 3
// for the part sold early. The result is decided separately, so a position can be "lost" and still
// have a profit of 2.5. A remainder of 0.0001 contracts counts as sold, one of 0.0002 doesn't.
test.each<[string, Partial<PortfolioEntry>, string, number]>([
  ['a win', { invested: 10, net_winnings: 25, winnings: 25, result_ind: 'win' }, 'won', 15],
  ['a draw', { invested: 10, net_winnings: 10, result_ind: 'draw' }, 'push', 0],
  ['a loss', { invested: 10, result_ind: 'lose' }, 'lost', -10],
  ['no stated result', { invested: 10 }, 'lost', -10],
  ['all contracts sold', { invested: 10, cash_from_sales: 12.5, position: 0.0001 }, 'sold', 2.5],
  [
    'nearly all contracts sold',
    { invested: 10, cash_from_sales: 12.5, position: 0.0002 },
    'lost',
    2.5,
  ],
  [
    'a part sold before the win',
    { invested: 10, cash_from_sales: 5, winnings: 8, net_winnings: 8, result_ind: 'win' },
    'won',
    3,
  ],
  [
    'amounts that floating-point numbers can’t represent exactly',
    { invested: 0.3, cash_from_sales: 0.1 },
    'sold',
    -0.2,
  ],
])('a settled position with %s has the right result and profit', (_case, fields, result, pnl) => {
  expect(toSettledRow(settled(fields))).toMatchObject({ result, pnl })
})

// The first challenge has no player id and the second is still pending, so the third one supplies
// the opponent. The order comes from the positions, or from the closed buy orders if there are
// none.
test('a settled position is linked to the order that bought it, and to the opponent who accepted a challenge', () => {
  const challenge = { order_id: 5, order_context_hash: '', status: 'accepted' }
  const entry = settled({
    positions: [{ position_id: 1, order_id: 11, position: 4, price: 0.4 }],
    closed_buy_orders: [{ order_id: 12 }],
    h2h_challenges: [
      { ...challenge, opponent: { username: 'gone' } },
      { ...challenge, opponent: { player_id: 41 }, status: 'pending' },
      { ...challenge, opponent: { player_id: 42 } },
      { ...challenge, opponent: { player_id: 43 } },
    ],
  })
  expect(toSettledRow(entry)).toMatchObject({ orderId: 11, opponentId: '42' })
  expect(toSettledRow({ ...entry, positions: [] }).orderId).toBe(12)
})

test('settled positions are grouped by local day, newest first, and the results add up from the oldest day', () => {
  // Without an investment, the net winnings are the whole profit, so each row has exactly the
  // given result.
  const at = (settled_at: Date | undefined, pnl: number) =>
    toSettledRow(
      settled({ settled_at: settled_at?.toISOString(), net_winnings: pnl, result_ind: 'win' }),
    )
  const lateOnTheFifth = new Date(2026, 0, 5, 23, 30)
  const rows = [
    at(lateOnTheFifth, 0.1),
    at(new Date(2026, 0, 7, 0, 0), -8),
    at(new Date(2026, 0, 5, 0, 0), 0.2),
    at(undefined, 100),
  ]
  // The plain sum of 0.1 and 0.2 is 0.30000000000000004, so these exact comparisons also prove
  // that the totals are rounded to cents.
  const days = groupByDay(rows)
  expect(days).toMatchObject([
    { key: '2026-01-07', net: -8 },
    { key: '2026-01-05', net: 0.3, rows: [rows[0], rows[2]] },
  ])
  expect(runningSeries(days)).toEqual([
    { day: '2026-01-05', net: 0.3, cumulative: 0.3 },
    { day: '2026-01-07', net: -8, cumulative: -7.7 },
  ])
  // A row without a date belongs to no day, but still counts for the month.
  expect(summarize(rows)).toMatchObject({ net: 92.3, settled: 4 })
})

// Dividing by a cost of 0 would give NaN for the empty list and Infinity for a gain of 5.
test('the return is 0 if there are no positions, or if they cost nothing', () => {
  const nothing = { net: 0, cost: 0, roi: 0, won: 0, lost: 0, push: 0, sold: 0, settled: 0 }
  expect(summarize([])).toEqual(nothing)
  expect(summarize([toSettledRow(settled({ net_winnings: 5 }))])).toMatchObject({ net: 5, roi: 0 })
})

// December shows that the end of the window is found correctly across the turn of the year.
test('a month lasts from its first to its last millisecond in the local time zone', () => {
  const { from, to } = monthWindow(new Date(2026, 11, 31, 23, 59))
  expect(new Date(from)).toEqual(new Date(2026, 11, 1))
  expect(new Date(to)).toEqual(new Date(2026, 11, 31, 23, 59, 59, 999))
})

// Passing today keeps the test independent of the clock. December 2025 is only three months
// earlier, but what counts is the calendar year.
test('the title of a month includes the year only if it isn’t the current one', () => {
  const today = new Date(2026, 2, 1)
  expect(monthTitle(new Date(2026, 0, 1), today)).toBe('January')
  expect(monthTitle(new Date(2025, 11, 1), today)).toBe('December 2025')
})
