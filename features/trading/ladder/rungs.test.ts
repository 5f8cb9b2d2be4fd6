import { markerOf, rungsOf, spreadOf } from './rungs'

const book = (...prices: number[]) => rungsOf(prices.map(price => ({ price, size: 10 })))

test('a rung takes everything better with it, and the deepest are left out', () => {
  const rungs = rungsOf(Array.from({ length: 61 }, () => ({ price: 0.5, size: 2 })))
  expect(rungs).toHaveLength(60)
  expect(rungs.at(-1)?.cumulative).toBe(120)
})

test.each([
  ['reaches every offer up to it', { own: 0.54 }, { kind: 'reach', row: 2, price: 0.54 }],
  ['reaches the best offer at its very price', { own: 0.52 }, { kind: 'reach', row: 1 }],
  ['reaches nothing below the best offer', { own: 0.51 }, undefined],
  ['for the other side rests here', { other: 0.47 }, { kind: 'rest', row: 1, price: 0.53 }],
  ['for the other side that fills there rests nowhere', { other: 0.51 }, undefined],
])('a limit price %s', (_promise, drafts, expected) => {
  const marker = markerOf(book(0.52, 0.54, 0.6), book(0.51), {
    own: undefined,
    other: undefined,
    ...drafts,
  })
  if (expected) expect(marker).toMatchObject(expected)
  else expect(marker).toBeUndefined()
})

test('the spread is what both sides cost beyond a dollar', () => {
  expect(spreadOf(book(0.52), book(0.51))).toBe(3)
  expect(spreadOf(book(0.52), [])).toBeUndefined()
})
