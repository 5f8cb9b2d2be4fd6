import type { PortfolioEntry } from '@quorvex/api'
import { contractsToStake, isSellable, previewSell, sellablePart } from './saleRules'

const entry = (more: Partial<PortfolioEntry>): PortfolioEntry => ({
  order_context_hash: 'a',
  ...more,
})
const fill = (position: number, price: number, challenger?: object) => ({
  position_id: `${position} at ${price}`,
  position,
  price,
  challenger,
})

test('the part of a position that is held against one player can’t be sold', () => {
  const positions = [fill(10, 0.4), fill(6, 0.6), fill(50, 0.5, { player_id: 7 })]
  const part = sellablePart(entry({ positions }))
  expect(part).toMatchObject({ stake: 16, hasH2H: true })
  expect(part.contracts).toBeCloseTo(35)
  expect(part.basis).toBeCloseTo(16 / 35)
  const h2h_challenges = [{ order_id: 9, order_context_hash: 'a', status: 'pending' }]
  expect(sellablePart(entry({ positions: [fill(4, 0.4)], h2h_challenges })).hasH2H).toBe(true)
})

test.each([
  ['a position', entry({ positions: [fill(4, 0.4)] }), undefined, true],
  [
    'a practice position',
    entry({ positions: [fill(4, 0.4)], market_type: 'FREE' }),
    undefined,
    false,
  ],
  ['one from the practice book', entry({ positions: [fill(4, 0.4)] }), 'FREE', false],
  ['a challenge alone', entry({ positions: [fill(4, 0.4, {})] }), undefined, false],
  ['nothing', undefined, undefined, false],
] as const)('%s can be sold: %s', (_what, held, fallback, expected) => {
  expect(isSellable(held, fallback)).toBe(expected)
})

test.each([
  ['at the bid', 25, 0.5, { filledContracts: 20, restingContracts: 5, backNow: 10 }],
  ['above the bid', 25, 0.51, { filledContracts: 0, restingContracts: 25 }],
  ['above cost', 10, 0.7, { backNow: 4, atSettlement: 3, pnl: 3 }],
  // The contracts sell at the prices of the bids: 20 at 50¢, and 5 at 30¢.
  ['below the bids', 25, 0.2, { cashNow: 11.5, totalCash: 11.5, averagePrice: 0.46 }],
  // The profit on the first contracts is held back until the settlement, although the later ones sell at a
  // loss.
  ['around cost', 40, 0.2, { backNow: 14, atSettlement: 2, pnl: 0 }],
])('a sale asked %s', (_what, contracts, ask, expected) => {
  const bids = [
    { price: 0.5, size: 10 },
    { price: 0.3, size: 6 },
  ]
  const preview = previewSell(bids, contracts, ask, 0.4)
  for (const [name, value] of Object.entries(expected)) {
    expect(preview[name as keyof typeof preview]).toBeCloseTo(value)
  }
})

test.each([
  ['a part', 10, 0.4, 16, false, 4],
  ['no more than there is', 10, 0.4, 3.5, false, 3.5],
  ['everything, to the last fraction', 34.99, 0.457, 16.0001, true, 16.0001],
  ['29 cents', 1, 0.29, 16, false, 0.29],
  ['half a cent, upward', 3.35, 0.3, 16, false, 1.01],
])('a sale releases %s', (_what, contracts, basis, stake, isAll, expected) => {
  expect(contractsToStake(contracts, basis, stake, isAll)).toBe(expected)
})
