import type { ActivityOrder, PortfolioEntry } from '@quorvex/api'
import { standingOf } from './standing'
import { tipsFor } from './tips'

const HELD: PortfolioEntry = {
  order_context_hash: 'a',
  positions: [{ position_id: 1, position: 4, price: 0.4 }],
}

test.each<[string, Partial<ActivityOrder>, PortfolioEntry | undefined, string[]]>([
  ['that nobody took', { cancel_type: 'expired' }, undefined, ['orders.expiry_explained']],
  [
    'that was taken in part',
    { cancel_type: 'expired', called_amt: 4 },
    HELD,
    ['orders.you_can_sell'],
  ],
  ['whose game is over', { called_amt: 4 }, undefined, []],
  ['between two players', { order_type: 'h2h', cancel_type: 'expired' }, undefined, []],
  ['for practice', { market_type: 'FREE', called_amt: 4 }, HELD, []],
])('an order %s is told of as it is', (_kind, fields, entry, tips) => {
  const order = { order_id: 1, ...fields }
  expect(tipsFor(order, standingOf(order, { entry })).map(({ id }) => id)).toEqual([
    ...tips,
    'social.who_sees_your_trades',
  ])
})
