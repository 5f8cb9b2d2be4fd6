/*
 * Checks the pure order book functions with small hand-made books: cumulative totals and the cut
 * after 60 levels, the place of the limit price marker in one column and in two stacked books, and
 * the spread. The tables run one assertion over several limit prices, so a new case needs only a
 * new row.
 */
import { markerOf, rungsOf, spreadOf, stackBooks } from './rungs'

/**
 * Takes prices in ascending order, best offer first, because the functions under test read the
 * first rung as the best.
 */
const book = (...prices: number[]) => rungsOf(prices.map(price => ({ price, size: 10 })))

test('each price level has the total offered up to its price, and the ladder ends after 60 levels', () => {
  // The 61st level is left out of the total too: 60 levels × 2 gives 120.
  const rungs = rungsOf(Array.from({ length: 61 }, () => ({ price: 0.5, size: 2 })))
  expect(rungs).toHaveLength(60)
  expect(rungs.at(-1)?.cumulative).toBe(120)
})

test.each([
  [
    'is marked below all offers that it takes',
    { own: 0.54 },
    { kind: 'reach', row: 2, price: 0.54 },
  ],
  ['equal to the best offer is marked below that offer', { own: 0.52 }, { kind: 'reach', row: 1 }],
  ['below the best offer isn’t marked', { own: 0.51 }, undefined],
  [
    'for the opposite outcome is marked where the order would rest',
    { other: 0.47 },
    { kind: 'rest', row: 1, price: 0.53 },
  ],
  ['for the opposite outcome isn’t marked if the order would fill', { other: 0.51 }, undefined],
])('a limit price %s', (_promise, drafts, expected) => {
  const marker = markerOf(book(0.52, 0.54, 0.6), book(0.51), {
    own: undefined,
    other: undefined,
    ...drafts,
  })
  if (expected) expect(marker).toMatchObject(expected)
  else expect(marker).toBeUndefined()
})

test.each([
  ['that takes offers is marked below them', 0.54, undefined, { kind: 'reach', row: 2 }, 7],
  [
    'that takes none is marked among the other side’s',
    0.47,
    { kind: 'rest', row: 2 },
    undefined,
    2,
  ],
  ['that isn’t valid leaves the best offers in view', 0, undefined, undefined, 5],
])(
  'in stacked books, whose best offers meet, a limit price %s',
  (_promise, limit, rest, reach, focusedRow) => {
    // For a limit of 0.54, the 4 upper rows, 1 title row and 2 offers taken give row 7. A limit of
    // 0.47 rests at 0.53 in the upper book, below 0.57 and 0.55, hence row 2.
    const stack = stackBooks(book(0.51, 0.53, 0.55, 0.57), book(0.52, 0.54, 0.6), limit)
    expect(stack.upper.rungs.map(({ price }) => price)).toEqual([0.57, 0.55, 0.53, 0.51])
    expect(stack).toMatchObject({ upper: { marker: rest }, lower: { marker: reach }, focusedRow })
  },
)

test('the spread is what both outcomes together cost above a dollar', () => {
  expect(spreadOf(book(0.52), book(0.51))).toBe(3)
  expect(spreadOf(book(0.52), [])).toBeUndefined()
})
