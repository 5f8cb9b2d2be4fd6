/*
 * Tests the pure functions behind the market blocks: the text of a line, the titles, the player's
 * total, the split of a dollar and the order of a tournament's rows. Nothing is rendered. The
 * cases build their outcomes with one helper and state just the fields that matter to them.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import { splitDollar } from './ImpliedBar'
import { formatMarketLine, hasDifferentLines, titleWithoutLine } from './marketLine'
import { outrightRows } from './outrightRows'
import { sumHoldings } from './sumHoldings'

const NOTHING = { positions: 0, position: 0, invested: 0, toWin: 0, openOrders: 0, working: 0 }

/**
 * The details come last and replace the defaults. As requiresLine is true by default, a case
 * without a line has to leave it undefined.
 */
function cell(details: Partial<BoardCell>): BoardCell {
  return {
    label: '',
    price: 0,
    available: 0,
    orderContextHash: 'team:1:2:over:side:over:0',
    liquid: false,
    title: 'Over 44.5',
    side: 'over',
    requiresLine: true,
    ...details,
  }
}

// A text needs a line on every outcome, at the same distance from zero. So -3.5 and 3.5 pass with
// a "±", 3.5 and 4.5 don't, and a single 44.5 beside a missing line gives no text either.
test.each([
  ['the same line on both sides', [44.5, 44.5], '44.5', false],
  ['a point spread', [-3.5, 3.5], '±3.5', true],
  ['different lines', [3.5, 4.5], undefined, true],
  ['a line on one side only', [44.5, undefined], undefined, false],
  ['no lines', [undefined, undefined], undefined, false],
])('the header of a market with %s (%j) shows the line %s', (_market, lines, text, own) => {
  const outcomes = lines.map(line => cell({ line }))
  expect(formatMarketLine(outcomes)).toBe(text)
  expect(hasDifferentLines(outcomes)).toBe(own)
})

// The number is compared without its sign, and the sign and spaces before it are then cut off. A
// title that is nothing but its line stays whole, because an empty name would be left.
test.each([
  ['Over 44.5', 44.5, 'Over'],
  ['Harbor Kites -3.5', -3.5, 'Harbor Kites'],
  ['44.5', 44.5, '44.5'],
  ['Goes to overtime', undefined, 'Goes to overtime'],
])(
  'the outcome "%s" with the line %s is called "%s" where the line is shown separately',
  (title, line, name) => {
    expect(titleWithoutLine(cell({ title, line }))).toBe(name)
  },
)

test('the position shown on a market excludes other lines and other athletes', () => {
  // Athlete and line are both part of the key, so a holding counts only if the two match.
  const key = (athlete: number, side: string, line: number) =>
    `team:1:111:${side}:athlete:${athlete}:${line}`
  const held = (invested: number) => ({ ...NOTHING, positions: 1, invested })
  const byHash = {
    [key(7, 'over', 217.5)]: held(5),
    [key(7, 'over', 219.5)]: held(3),
    [key(7, 'under', 219.5)]: held(4),
    [key(8, 'over', 219.5)]: held(40),
  }
  const holdingOf = (athlete: number) =>
    sumHoldings(
      ['over', 'under'].map(side => cell({ orderContextHash: key(athlete, side, 219.5) })),
      byHash,
    )
  // The 3 on over and the 4 on under make 7. The 5 at 217.5 and the other athlete's 40 stay out.
  expect(holdingOf(7)).toMatchObject({ positions: 2, invested: 7 })
  // Holding nothing gives undefined rather than a total of zeros.
  expect(holdingOf(9)).toBeUndefined()
})

// At 0.55 and 0.5 the sides cost 105 cents: 5 are spread, the left side gets 100 - 50 = 50 and the
// right the remaining 45. At 0.48 and 0.5 the sum is below a dollar, so the spread stops at 0
// instead of going negative.
test.each([
  [0.55, 0.5, [50, 5, 45]],
  [0.51, 0.5, [50, 1, 49]],
  [0.48, 0.5, [50, 0, 50]],
])('prices of %s and %s split a dollar into %j cents', (a, b, [left, spread, right]) => {
  expect(splitDollar(a, b)).toEqual({ left, spread, right })
})

test('participants of a tournament are sorted by the money offered on them, then by their price', () => {
  const outcome = (id: number, side: string, price: number, available: number) =>
    cell({ side, price, available, orderContextHash: `tournament:1:2:${side}:team:${id}:0` })
  const rows = outrightRows(
    [
      outcome(1, 'yes', 0, 0),
      outcome(2, 'yes', 0.2, 10),
      outcome(3, 'yes', 0.3, 5),
      outcome(3, 'no', 0.8, 5),
      outcome(4, 'yes', 0.1, 90),
    ],
    [1, 2, 3, 4].map(id => ({ id, name: `Team ${id}` })),
  )
  // Team 3 has 5 on yes and 5 on no, which ties with Team 2's 10, and its yes price of 0.3 beats
  // 0.2. Team 1, with no offers, still gets a row.
  expect(rows.map(({ name }) => name)).toEqual(['Team 4', 'Team 3', 'Team 2', 'Team 1'])
  expect(rows[1]).toMatchObject({ yes: { price: 0.3 }, no: { price: 0.8 } })
})
