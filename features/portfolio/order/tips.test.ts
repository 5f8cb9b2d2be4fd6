/*
 * Checks which tips an order's page shows, by deriving the order's state from partial fields and
 * an optional holding and comparing the ids of the tips in sequence.
 */
import type { ActivityOrder, PortfolioEntry } from '@quorvex/api'
import { orderStateOf } from './orderState'
import { tipsFor } from './tips'

const HELD: PortfolioEntry = {
  order_context_hash: 'a',
  positions: [{ position_id: 1, position: 4, price: 0.4 }],
}

// The expected ids leave out the last tip, which the test body appends for each order, so an empty
// list still expects one tip.
test.each<[string, Partial<ActivityOrder>, PortfolioEntry | undefined, string[]]>([
  ['that expired unfilled', { cancel_type: 'expired' }, undefined, ['orders.expiry_explained']],
  [
    'that expired partly filled',
    { cancel_type: 'expired', called_amt: 4 },
    HELD,
    ['orders.you_can_sell'],
  ],
  ['whose game is over', { called_amt: 4 }, undefined, []],
  ['that was a challenge', { order_type: 'h2h', cancel_type: 'expired' }, undefined, []],
  ['with practice coins', { market_type: 'FREE', called_amt: 4 }, HELD, []],
])('the page of an order %s only shows tips that apply to it', (_kind, fields, entry, tips) => {
  const order = { order_id: 1, ...fields }
  expect(tipsFor(order, orderStateOf(order, { entry })).map(({ id }) => id)).toEqual([
    ...tips,
    'social.who_sees_your_trades',
  ])
})
