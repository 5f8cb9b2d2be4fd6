/*
 * Checks the words that placedWords adds to a given start: the bet's title, then what became of
 * the order. The mocked getOrderActivity supplies the order's story, so each row of the table sets
 * one course of events and the ending expected for it.
 */
import { getOrderActivity, type OrderActivity } from '@quorvex/api'
import { placedWords } from './placed'

jest.mock('@quorvex/api', () => ({ getOrderActivity: jest.fn() }))
jest.mock('@quorvex/frame/writes', () => ({}))

const story = (kind: string) => ({
  activity: [{ id: 1, kind, order_id: 7, amount: 20, price: 0.4 }],
})
/**
 * Its open amount of 5 is what the second row tells as "$5.00 waits", beside the 20 filled in the
 * story.
 */
const resting = { order_id: 7, price: 0.4, open_amt: 5 }
const entry = { order_context_hash: 'a', title: 'Comets to win' }
const onSale = { entry: { ...entry, resting_sell_orders: [resting] } }
const sold = story('sale_filled')

test.each<['buy' | 'sell', OrderActivity, string]>([
  ['buy', story('filled'), ' — filled'],
  ['buy', { ...story('filled'), order: resting }, ' — $20.00 filled, $5.00 waits'],
  ['buy', { order: resting }, ' — it waits on the book'],
  ['buy', { order: { ...resting, status: 'cancelled' } }, ' — it was cancelled'],
  ['sell', sold, ' — sold'],
  ['sell', { ...sold, ...onSale }, ' — partly sold, the rest waits'],
  ['sell', onSale, ' — it waits on the book'],
  ['sell', story('sale_expired'), ' — it expired'],
  ['sell', {}, ''],
])('a %s is told with its bet and what became of it: %j', async (side, activity, told) => {
  jest.mocked(getOrderActivity).mockResolvedValue(activity)
  const answer = { portfolio_entry: entry, order_context: { order_ids: ['7'] } }
  expect(await placedWords('Placed', side, answer)).toBe(`Placed · Comets to win${told}`)
})

// With a null portfolio entry the title can only come from the order in the activity. The id is a
// number here, a string in the table.
test('what has left the books with its game is named all the same', async () => {
  const order = { order_id: 3, title: 'Comets to win' }
  jest.mocked(getOrderActivity).mockResolvedValue({ ...sold, order })
  const answer = { portfolio_entry: null, order_context: { order_ids: [7] } }
  expect(await placedWords('Placed', 'sell', answer)).toBe('Placed · Comets to win — sold')
})
