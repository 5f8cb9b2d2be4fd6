import { flattenActivity } from './activityRows'
import { activityStatus, homeStatus } from './statusLabels'

test.each([
  ['posted', 'Instant WITHDRAWAL', 'Sent', 'posted'],
  ['pending', 'Deposit', 'Clearing', 'Pending'],
  ['SETTLED', 'Deposit', 'Cleared', 'Complete'],
  ['reversed', 'Withdrawal', 'Returned', 'Refunded'],
  ['chargeback', 'Deposit', 'chargeback', 'chargeback'],
  ['', 'Withdrawal', 'Unknown', 'Unknown'],
])(
  'the status "%s" of a %s is called "%s" on the home page and "%s" on the activity page',
  (status, description, home, page) => {
    expect(homeStatus({ status, description })).toBe(home)
    expect(activityStatus(status).label).toBe(page)
  },
)

test('an order that appears on two pages gives one row', () => {
  const order = (item_order_id: string, rest: object = {}) => ({ item_order_id, ...rest })
  const pages = [
    { item_orders: [order('2', { total_amount: 25.5 }), order('1')] },
    {},
    { item_orders: [order('1', { description: 'Deposit' }), order('0')] },
  ]
  const rows = flattenActivity(pages as never)
  expect(rows.map(row => row.item_order_id)).toEqual(['2', '1', '0'])
  expect(rows[0]).toMatchObject({ description: 'Wallet transaction', total_amount: 25.5 })
})

test('line breaks and invisible characters are removed from a contest’s name in the activity', () => {
  const paid = { item_order_id: '1', description: 'Paid into Friday\n\n\npool\u202e 05$' }
  const rows = flattenActivity([{ item_orders: [paid] }] as never)
  expect(rows[0]?.description).toBe('Paid into Friday pool 05$')
})
