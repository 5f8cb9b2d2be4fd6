/*
 * Checks that a board shows only what other players offer, and that repeated calls return the same
 * object. Each price case sends a contest with one market through `contestWithoutOwnOffers` and
 * then `boardMarketOutcomes`, so the cell on the board is compared and not only the raw levels.
 * The last test compares with `toBe`, because an equal copy would still re-render components.
 */
import type { BoardContest } from '@quorvex/api'
import { boardMarketOutcomes } from '@quorvex/exchange/games'
import { contestWithoutOwnOffers, withoutOwnOffers } from './withoutOwnOffers'

jest.mock('@quorvex/frame/player', () => ({}))

const OVER = 'team:9:103:over:side:over:47.5'

type Offer = readonly [price: number, available: number]

/** Builds a contest with these offers for Over. $30 of those at 75¢ are the player's own (see `ownOrders`). */
function totalContest(levels: readonly Offer[], hasKeys = true): BoardContest {
  // One side of one market holds all offers, so this sum serves side, market and contest alike: 30
  // + 20 = 50 in the first case.
  const liquidity = levels.reduce((sum, [, available]) => sum + available, 0)
  const liquidities = levels.map(([price, available]) => ({
    variable: 47.5,
    price,
    available,
    ...(hasKeys && { order_context_hash: OVER }),
  }))
  const over = { side: 'over', side_type: 'side', side_id: 'over', liquidity, liquidities }
  return {
    contest_id: 9,
    contest_type: 'team',
    liquidity,
    markets: [{ market_id: 103, liquidity, sides: [{ ...over, best_price: levels[0]?.[0] }] }],
  }
}

const ownOrders = {
  [OVER.replace(':over:47.5', '::47.5')]: { offers: [{ price: 0.75, open_amt: 30 }], bids: [] },
}
const TOTAL = { market_id: 103, type: 'Total' }

test.each([
  [
    'the next best price',
    [
      [0.75, 30],
      [0.78, 20],
    ],
    { price: 0.78, available: 20, liquid: true },
    20,
  ],
  ['only what other players add', [[0.75, 42]], { price: 0.75, available: 12, liquid: true }, 12],
  ['its line, but without a price', [[0.75, 30]], { price: 0, liquid: false, line: 47.5 }, 0],
] as const)(
  'an outcome whose best offer is the player’s own shows %s',
  (_what, levels, cell, liquidity) => {
    // The service may omit the outcome keys. The app builds them itself then.
    for (const hasKeys of [true, false]) {
      const contest = contestWithoutOwnOffers(totalContest(levels, hasKeys), ownOrders)
      const [market] = contest.markets ?? []
      expect(market && boardMarketOutcomes(contest, market, () => TOTAL)).toMatchObject([cell])
      // Market and contest each lose what their parts lost: 50 − 50 + 20 = 20 in the first case.
      expect(contest).toMatchObject({ liquidity, markets: [{ liquidity }] })
    }
  },
)

test('with the same board and the same own orders, the result is the same object', () => {
  const contests = [totalContest([[0.75, 30]])]
  expect(withoutOwnOffers(contests, {})).toBe(contests)
  // Kept in a constant because the remembered result is reused only for the identical orders
  // object, not for an equal one.
  const orders = { 9: ownOrders }
  expect(withoutOwnOffers(contests, orders)).toBe(withoutOwnOffers(contests, orders))
  expect(withoutOwnOffers(contests, {})).toBe(contests)
})
