/*
 * Checks that a buyer sees a price level without their own offers in it, and that orders which
 * aren't offers on this outcome take nothing away.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { netOwnOffers } from './ownOffers'

const HOME = 'team:9:102:home:team:4:-3.5'
const AWAY = 'team:9:102:away:team:5:3.5'
const OVER = 'team:9:103:over:athlete:77:20.5'

/**
 * Worth 25 × 0.4 = 10, which leaves 20 of the 30 at 0.4.
 */
const sale = { order_id: 1, price: 0.4, open_amt: 25 }
/**
 * Buying the other side at 0.6 offers this one at 0.4: 15 × 0.4 / 0.6 = 10, so again 20 is left.
 */
const buy = { order_id: 2, price: 0.6, open_amt: 15 }

test.each<[string, string, string, Partial<PortfolioEntry>, number]>([
  ['their own sales', HOME, HOME, { resting_sell_orders: [sale] }, 20],
  ['their own buys of the other team', HOME, AWAY, { resting_buy_orders: [buy] }, 20],
  ['a buy of the same outcome', HOME, HOME, { resting_buy_orders: [buy] }, 30],
  ['a challenge', HOME, AWAY, { resting_buy_orders: [{ ...buy, order_type: 'h2h' }] }, 30],
  ['another athlete', OVER, OVER.replace('77', '78'), { resting_sell_orders: [sale] }, 30],
  ['another line', HOME, 'team:9:102:away:team:5:4.5', { resting_buy_orders: [buy] }, 30],
])('a buyer’s offers, beside %s', (_what, hash, order_context_hash, orders, left) => {
  const levels = [
    { price: 0.4, size: 30 },
    { price: 0.45, size: 5 },
  ]
  const offers = netOwnOffers(levels, hash, [{ order_context_hash, ...orders }])
  expect(offers).toEqual([{ price: 0.4, size: left }, levels[1]])
})
