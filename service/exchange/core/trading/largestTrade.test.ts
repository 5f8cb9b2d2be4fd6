/*
 * Checks the arithmetic that splits a trade between two parties. Fixed cases pin down exact cents
 * for buyers and sellers, then a sweep over prices and amounts tests what must hold for every
 * trade, whichever party runs out first.
 */
import { isSpent, largestTrade, type Party } from './largestTrade'

test.each([
  ['takes all that the other party offers', 40, 50_00, 30_00, { own: 20_00, others: 30_00 }],
  ['spends all their money if enough is offered', 40, 10_00, 30_00, { own: 10_00, others: 15_00 }],
  [
    'can buy fractions of a contract, exact to the cent',
    30,
    20_00,
    100_00,
    { own: 20_00, others: 46_67 },
  ],
  ['can’t trade one cent at a price of 99¢', 99, 1, 100_00, undefined],
])('a buyer %s', (_promise, price, money, otherMoney, shares) => {
  expect(
    largestTrade(price, { kind: 'buy', open: money }, { kind: 'buy', open: otherMoney }),
  ).toEqual(shares)
})

test('a buyer takes the contracts of a seller', () => {
  // Ten contracts of the outcome that the buyer wants, for sale at 55¢.
  const seller: Party = { kind: 'sale', open: 10_00 }
  // The seller is the limit here: 1,000 units at 55¢ split into 550 and 450 cents. Below, the
  // buyer's 110 cents are, and 110 × 45 / 55 gives the other 90.
  expect(largestTrade(55, { kind: 'buy', open: 100_00 }, seller)).toEqual({
    own: 5_50,
    others: 4_50,
  })
  expect(largestTrade(55, { kind: 'buy', open: 1_10 }, seller)).toEqual({ own: 1_10, others: 90 })
})

test('neither party of a trade gives more than it has, at any price', () => {
  const parties: [Party['kind'], Party['kind']][] = [
    ['buy', 'buy'],
    ['buy', 'sale'],
    ['sale', 'buy'],
    ['sale', 'sale'],
  ]
  // A buyer gives up cents, but a seller gives up units, and their number is the sum of both
  // sides.
  const given = (kind: Party['kind'], own: number, others: number) =>
    kind === 'buy' ? own : own + others
  const wrong: unknown[] = []
  for (let price = 1; price < 100; price++) {
    for (let open = 1; open < 160; open++) {
      for (const [kind, otherKind] of parties) {
        const shares = largestTrade(price, { kind, open }, { kind: otherKind, open: 160 - open })
        if (!shares) continue
        const { own, others } = shares
        const isCovered =
          given(kind, own, others) <= open && given(otherKind, others, own) <= 160 - open
        // Rounding to whole cents may move a side by less than one cent from its exact share.
        const isFair = Math.abs(own - ((own + others) * price) / 100) < 1
        if (!isCovered || !isFair) wrong.push({ price, open, kind, otherKind, shares })
      }
    }
  }
  expect(wrong).toEqual([])
})

test('an order counts as spent when its rest is too small to buy anything at its price', () => {
  // At 70¢ the other side would pay 30/70 of a cent, which rounds to 0. At 50¢ it pays a full
  // cent.
  expect(isSpent(70, { kind: 'buy', open: 1 })).toBe(true)
  expect(isSpent(50, { kind: 'buy', open: 1 })).toBe(false)
})
