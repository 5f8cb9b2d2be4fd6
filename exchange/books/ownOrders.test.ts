/*
 * Checks what is left of an order book's levels once the player's own orders are taken out. Each
 * case of the table puts one order into a portfolio book, groups it with ownOrdersIn, picks the
 * tested outcome with ownOrdersOn and subtracts both sides from the same levels. The two numbers
 * of a case are what remains at 0.4 of the offers and of the bids.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import { ownOrdersIn, ownOrdersOn, subtractOwnOrders } from './ownOrders'

jest.mock('@quorvex/frame/player', () => ({}))

const HOME = 'team:9:102:home:team:4:-3.5'
const AWAY = 'team:9:102:away:team:5:3.5'
const OVER = 'team:9:103:over:side:over:47.5'
const UNDER = 'team:9:103:under:side:under:47.5'
const POINTS = 'team:9:121:over:athlete:77:20.5'

const sale = { order_id: 1, price: 0.4, open_amt: 25 }
/**
 * Fifteen dollars at 0.6 buy 25 contracts. As an offer of the opposite outcome at 0.4 these are
 * worth 10 dollars, so a level of 30 drops to 20.
 */
const buy = { order_id: 2, price: 0.6, open_amt: 15 }

test.each<[string, string, string, Partial<PortfolioEntry>, number, number]>([
  ['own sales are subtracted from the offers', HOME, HOME, { resting_sell_orders: [sale] }, 20, 30],
  [
    'own orders to buy are subtracted from the bids',
    HOME,
    HOME,
    { resting_buy_orders: [{ ...buy, price: 0.4 }] },
    30,
    15,
  ],
  [
    'orders to buy the other team are subtracted from the offers',
    HOME,
    AWAY,
    { resting_buy_orders: [buy] },
    20,
    30,
  ],
  [
    'orders to buy the under are subtracted from the offers of the over',
    OVER,
    UNDER,
    { resting_buy_orders: [buy] },
    20,
    30,
  ],
  [
    'sales of the under are subtracted from the bids for the over',
    OVER,
    UNDER,
    { resting_sell_orders: [{ ...sale, price: 0.6 }] },
    30,
    20,
  ],
  [
    'head-to-head challenges aren’t subtracted from an order book',
    HOME,
    AWAY,
    { resting_buy_orders: [{ ...buy, order_type: 'h2h' }] },
    30,
    30,
  ],
  [
    'orders on another athlete aren’t subtracted from an order book',
    POINTS,
    POINTS.replace('77', '78'),
    { resting_sell_orders: [sale] },
    30,
    30,
  ],
  [
    'orders at another line aren’t subtracted from an order book',
    HOME,
    AWAY.replace('3.5', '4.5'),
    { resting_buy_orders: [buy] },
    30,
    30,
  ],
])('%s', (_what, hash, order_context_hash, orders, offered, bid) => {
  const levels = [
    { price: 0.4, size: 30 },
    { price: 0.45, size: 5 },
  ]
  const book = { [order_context_hash]: { order_context_hash, ...orders } }
  // A challenge is left out of the grouping, so its contest is missing there and needs the empty
  // fallback.
  const own = ownOrdersOn(hash, ownOrdersIn(book)[parseOutcomeKey(hash).contestId] ?? {})
  expect(subtractOwnOrders(levels, own.offers)).toEqual([{ price: 0.4, size: offered }, levels[1]])
  expect(subtractOwnOrders(levels, own.bids)).toEqual([{ price: 0.4, size: bid }, levels[1]])
})

test('a price level that only contains the player’s own orders is removed', () => {
  const levels = [
    { price: 0.5, size: 5 },
    { price: 0.4, size: 8 },
  ]
  // 5 − 5 leaves nothing above FLOAT_SLACK, so the level goes.
  expect(subtractOwnOrders(levels, [{ price: 0.5, open_amt: 5 }])).toEqual([levels[1]])
})
