/*
 * Checks how shares of a position are rounded for the amount field, and how an entered amount
 * becomes a sale or a refusal.
 */
import { saleAmount, saleChoices } from './selling'

const held = (contracts: number, basis: number) => ({
  contracts,
  basis,
  stake: contracts * basis,
  hasH2H: false,
})

test('the choices for selling a share of a position are rounded down to hundredths of a contract', () => {
  // A quarter of 7.456 is 1.864, which becomes 1.86.
  expect(saleChoices(7.456).map(({ text }) => text)).toEqual(['1.86', '3.72', '5.59', '7.45'])
  // Dividing a position's cost by its price may give slightly less than a whole number of contracts.
  expect(saleChoices(2.8 / 0.28).at(-1)?.text).toBe('10')
  // Three quarters of 0.01 is 0.0075, which rounds down to zero and so gives an empty text.
  expect(saleChoices(0.01).map(({ text }) => text)).toEqual(['', '', '', '0.01'])
})

test.each([
  [
    'selling a part of a position releases the cost of that part',
    '10',
    false,
    { contracts: 10, stake: 4 },
  ],
  [
    '"Max" releases the whole cost, even though its text is rounded down',
    '25.12',
    true,
    { stake: 10.05 },
  ],
  [
    'a sale of more contracts than the player holds is refused',
    '26',
    false,
    { problem: 'too many' },
  ],
  ['a sale below the minimum amount is refused', '0.2', false, { problem: 'too small' }],
])('%s', (_promise, text, isMax, expected) => {
  // The whole position costs 25.125 × 0.4 = 10.05, whereas the rounded 25.12 would give only
  // 10.048.
  expect(saleAmount(text, isMax, held(25.125, 0.4))).toMatchObject(expected)
})
