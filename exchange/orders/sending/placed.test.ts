import type { PortfolioEntry } from '@quorvex/api'
import { placedWords } from './placed'

jest.mock('@quorvex/frame/writes', () => ({}))

const resting = { order_id: 7, price: 0.4, open_amt: 5 }

test.each<[string, Partial<PortfolioEntry>, string]>([
  [
    'is filled',
    { positions: [{ position_id: 1, order_id: 7, position: 25, price: 0.4 }] },
    'filled',
  ],
  [
    'has filled in part',
    { resting_buy_orders: [{ ...resting, called_amt: 20 }] },
    '$20.00 filled, $5.00 waits',
  ],
  ['waits', { resting_sell_orders: [resting] }, 'it waits on the book'],
])('an order that %s is told with its bet', (_fate, entry, told) => {
  const portfolio_entry = { order_context_hash: 'a', title: 'Comets to win', ...entry }
  const answer = { portfolio_entry, order_context: { order_ids: ['7'] } }
  expect(placedWords('Placed', answer)).toBe(`Placed · Comets to win — ${told}`)
  expect(placedWords('Placed', {})).toBe('Placed.')
})
