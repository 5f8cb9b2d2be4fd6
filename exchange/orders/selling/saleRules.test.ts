/*
 * Checks the arithmetic of a sale, from the part of a position that can be sold, through the
 * preview against the bids, to the stake that the request contains. Positions and bid sizes are in
 * dollars, so contracts come from dividing them by a price. Preview amounts may differ by a
 * floating-point error, but the stake for the request must match exactly.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { contractsToStake, isSellable, previewSell, sellablePart } from './saleRules'

const entry = (more: Partial<PortfolioEntry>): PortfolioEntry => ({
  order_context_hash: 'a',
  ...more,
})
/**
 * `position` is what the fill cost in dollars, not a number of contracts: 10 at 0.4 makes 25
 * contracts.
 */
const fill = (position: number, price: number, challenger?: object) => ({
  position_id: `${position} at ${price}`,
  position,
  price,
  challenger,
})

test('fills from head-to-head challenges aren’t part of what can be sold', () => {
  // The first two fills make 10 / 0.4 + 6 / 0.6 = 35 contracts for $16. The third has a
  // challenger, so its $50 counts only towards `hasH2H`.
  const positions = [fill(10, 0.4), fill(6, 0.6), fill(50, 0.5, { player_id: 7 })]
  const part = sellablePart(entry({ positions }))
  expect(part).toMatchObject({ stake: 16, hasH2H: true })
  expect(part.contracts).toBeCloseTo(35)
  expect(part.basis).toBeCloseTo(16 / 35)
  // A challenge that is still pending has no fill yet, but is enough to set `hasH2H`.
  const h2h_challenges = [{ order_id: 9, order_context_hash: 'a', status: 'pending' }]
  expect(sellablePart(entry({ positions: [fill(4, 0.4)], h2h_challenges })).hasH2H).toBe(true)
})

// The fallback market decides only when the entry names none, as in the third case. In the fourth,
// the empty challenger object still marks a head-to-head, because any object is truthy.
test.each([
  ['a real-money position can be sold', entry({ positions: [fill(4, 0.4)] }), undefined, true],
  [
    'a practice position can’t be sold',
    entry({ positions: [fill(4, 0.4)], market_type: 'FREE' }),
    undefined,
    false,
  ],
  ['nothing in the practice book can be sold', entry({ positions: [fill(4, 0.4)] }), 'FREE', false],
  ['a head-to-head can’t be sold', entry({ positions: [fill(4, 0.4, {})] }), undefined, false],
  ['a missing position can’t be sold', undefined, undefined, false],
] as const)('%s', (_what, held, fallback, expected) => {
  expect(isSellable(held, fallback)).toBe(expected)
})

test.each([
  [
    'at the bid fills in part',
    25,
    0.5,
    { filledContracts: 20, restingContracts: 5, paidOnFill: 10 },
  ],
  ['above the bid doesn’t fill yet', 25, 0.51, { filledContracts: 0, restingContracts: 25 }],
  [
    'above cost pays the profit at settlement',
    10,
    0.7,
    { paidOnFill: 4, paidAtSettlement: 3, pnl: 3 },
  ],
  // The contracts sell at the prices of the bids: 20 at 50¢, and 5 at 30¢.
  ['fills at the higher bids', 25, 0.2, { cashNow: 11.5, totalCash: 11.5, averagePrice: 0.46 }],
  // The first contracts sell at a profit, the later ones at a loss. The profit is still
  // held back until the game settles.
  [
    'partly above cost pays that part’s profit at settlement',
    40,
    0.2,
    { paidOnFill: 14, paidAtSettlement: 2, pnl: 0 },
  ],
])('a sale %s', (_what, contracts, ask, expected) => {
  // Each level holds 20 contracts: 10 / 0.5 and 6 / 0.3. The best bid has to come first, because
  // `previewSell` stops at the first one below the ask.
  const bids = [
    { price: 0.5, size: 10 },
    { price: 0.3, size: 6 },
  ]
  // Every contract cost 0.4. Selling 40 down to 0.2 brings 20 × 0.5 + 20 × 0.3 = 16, which is also
  // what they cost, so `pnl` is 0. The first level alone still earns 10 − 8 = 2, which waits for
  // settlement.
  const preview = previewSell(bids, contracts, ask, 0.4)
  for (const [name, value] of Object.entries(expected)) {
    expect(preview[name as keyof typeof preview]).toBeCloseTo(value)
  }
})

// For the whole position the stake is passed on as it is: 34.99 × 0.457 would round to 15.99 and
// leave about a cent unsold.
test.each([
  ['of a part is sent with what that part cost', 10, 0.4, 16, false, 4],
  ['is never sent with more than the whole position cost', 10, 0.4, 3.5, false, 3.5],
  ['of the whole position is sent with its exact cost', 34.99, 0.457, 16.0001, true, 16.0001],
  ['is sent with a cost of 29 cents without a floating-point error', 1, 0.29, 16, false, 0.29],
  ['is sent with its cost rounded to a cent', 3.35, 0.3, 16, false, 1.01],
])('a sale %s', (_what, contracts, basis, stake, isAll, expected) => {
  expect(contractsToStake(contracts, basis, stake, isAll)).toBe(expected)
})
