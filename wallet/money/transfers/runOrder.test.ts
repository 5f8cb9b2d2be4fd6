import { type ItemOrder, type PaymentTransaction, UnansweredError, WalletApi } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { awaitTransaction, type OrderRun, runOrder as run } from './runOrder'
import { buildDepositOrder } from './transferOrders'

let mockIds = 0
jest.mock('@quorvex/platform/randomId', () => ({ randomId: () => `id ${++mockIds}` }))

const item = { item_id: '7', identifier: 'deposit' }
const account = { ...getEmptyCardAccount(), account_id: '3' }
const payPal = { ...account, account_type: 'paypal' as const }
const order = buildDepositOrder(item, account, 25)
const runOrder = (order: OrderRun) => run(order, { playerId: '7' })
const here = { coordinates: { latitude: 1, longitude: 2 } }

const answerWith = (fields: Partial<PaymentTransaction>) => ({
  transaction: { transaction_id: '9', ...fields } as PaymentTransaction,
})

const { transaction: at9 } = answerWith({})

let create: jest.SpyInstance
beforeEach(() => {
  jest.restoreAllMocks()
  jest.useFakeTimers()
  create = jest.spyOn(WalletApi, 'createOrder').mockResolvedValue(answerWith({ status: 'pending' }))
})

test.each([
  [{ status: 'cancelled', error_code: '51' }, 'That transfer was cancelled.'],
  [{ error_description: 'Card expired.' }, 'That transfer did not go through. Card expired.'],
  [
    { error_description: 'Unknown reason', error_code: '51' },
    'That transfer did not go through (code 51). Nothing was charged.',
  ],
  [{ error_code: '99' }, 'That transfer did not go through. Nothing was charged.'],
  [{ status: 'redirect' }, 'That transfer did not go through. Nothing was charged.'],
])('%j reads "%s"', async (fields, message) => {
  create.mockResolvedValue(answerWith({ status: 'failed', ...fields }))
  expect(await runOrder({ order, item, account })).toMatchObject({ kind: 'failed', message })
})

test('what the item needs is looked at once more before anything is sent', async () => {
  const demanding = { ...item, billing_address_required: true, location_required: true }
  const run = { order, item: demanding, account }
  expect(await runOrder({ ...run, location: here })).toMatchObject({ kind: 'failed' })
  expect(await runOrder({ ...run, billingAddressId: '5' })).toMatchObject({ kind: 'failed' })
  expect(create).not.toHaveBeenCalled()

  await runOrder({ ...run, billingAddressId: '5', location: here, cvv: '123' })
  await runOrder({ ...run, account: payPal, billingAddressId: '5', location: here })
  const [[sent, payment], [, byPayPal]] = create.mock.calls
  expect(sent.location).toEqual(here.coordinates)
  expect(payment).toMatchObject({
    account_id: '3',
    amount: order.total_amount,
    cvv: '123',
    billing_address_id: '5',
  })
  expect(byPayPal).not.toHaveProperty('billing_address_id')
})

test('a payment that got no answer keeps its key when it is sent again, however many trades have settled since', async () => {
  const now = Date.now()
  create.mockRejectedValue(new UnansweredError('Network error'))
  const settled = { create_datetime: new Date(now + 1_000).toISOString() } as ItemOrder
  const another = answerWith({ status: 'posted', qv_client_id: 'another' }).transaction
  const orders = jest.spyOn(WalletApi, 'getMyOrders').mockImplementation(async page => ({
    item_orders: page < 2 ? [settled] : [],
    transactions: [another],
  }))
  const first = runOrder({ order, item, account })
  await jest.advanceTimersByTimeAsync(60_000)
  expect(await first).toMatchObject({ kind: 'unknown' })

  const keys = () => create.mock.calls.map(([, payment]) => payment.qv_client_id)
  const again = runOrder({ order, item, account })
  await jest.advanceTimersByTimeAsync(1_000)
  orders.mockImplementation(async page => ({
    item_orders: [settled],
    transactions:
      page === 2 ? [answerWith({ status: 'posted', qv_client_id: keys()[0] }).transaction] : [],
  }))
  await jest.advanceTimersByTimeAsync(60_000)
  expect(await again).toMatchObject({ kind: 'done' })

  // It has been answered: the next one is another payment.
  create.mockResolvedValue(answerWith({ status: 'posted' }))
  await runOrder({ order, item, account })
  expect(keys()).toEqual([keys()[0], keys()[0], expect.not.stringMatching(keys()[0])])
})

test('a payment that was decided at the provider’s page is over: the next equal one is another', async () => {
  create.mockResolvedValue(answerWith({ status: 'redirect', redirect_url: 'https://pay.example' }))
  const first = await runOrder({ order, item, account })
  if (first.kind !== 'redirect') throw new Error('It went nowhere.')
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue(answerWith({ status: 'posted' }))
  const decided = awaitTransaction(first.transaction)
  await jest.advanceTimersByTimeAsync(3_000)
  expect(await decided).toMatchObject({ kind: 'done' })
  // Nothing else tells how it ended.
  jest.spyOn(WalletApi, 'getMyOrders').mockRejectedValue(new UnansweredError('Network Error'))
  const next = runOrder({ order, item, account })
  await jest.advanceTimersByTimeAsync(3_000)
  await next
  const [one, other] = create.mock.calls.map(([, payment]) => payment.qv_client_id)
  expect(other).not.toBe(one)
})

test('a payment at the provider is looked at until it is decided, stopped or too long ago', async () => {
  const look = jest
    .spyOn(WalletApi, 'getTransactionById')
    .mockRejectedValueOnce(new Error('Network error'))
    .mockResolvedValueOnce(answerWith({ status: 'redirect' }))
    .mockResolvedValueOnce(answerWith({ status: 'posted' }))
  const decided = awaitTransaction(at9)
  await jest.runAllTimersAsync()
  expect(await decided).toMatchObject({ kind: 'done' })
  expect(look).toHaveBeenCalledTimes(3)

  look.mockResolvedValue(answerWith({ status: 'redirect' }))
  const stop = new AbortController()
  const stopped = awaitTransaction(at9, { signal: stop.signal })
  stop.abort()
  await jest.runAllTimersAsync()
  expect(await stopped).toMatchObject({ kind: 'pending' })
  expect(look).toHaveBeenCalledTimes(3)

  const tooLong = awaitTransaction(at9)
  await jest.runAllTimersAsync()
  expect(await tooLong).toMatchObject({ kind: 'pending' })
  expect(look).toHaveBeenCalledTimes(3 + 120)
})
