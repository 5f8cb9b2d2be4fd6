/*
 * Tests how an order is sent, cancelled and followed to its end, with `WalletApi` replaced by
 * spies and time by fake timers. Each test starts with a `createOrder` that answers "pending", and
 * overrides it where the answer matters. The polling test also goes through the real
 * `openRedirect`, because `awaitTransaction` reads from its store whether the provider's page is
 * open.
 */
import { type PaymentTransaction, WalletApi } from '@quorvex/api'
import { createSender } from '@quorvex/frame/writes'
import * as externalPage from '@quorvex/platform/externalPage'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { openRedirect } from './redirectPage'
import { awaitTransaction, cancelPayment, type OrderRun, runOrder as run } from './runOrder'
import { buildDepositOrder } from './transferOrders'

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outside variables only if
 * their names start with "mock".
 */
let mockIds = 0
jest.mock('@quorvex/platform/randomId', () => ({ randomId: () => `id ${++mockIds}` }))

const item = { item_id: '7', identifier: 'deposit' }
const account = { ...getEmptyCardAccount(), account_id: '3' }
const payPal = { ...account, account_type: 'paypal' as const }
const order = buildDepositOrder(item, account, 25)
/**
 * Each call gets a sender of its own, so two orders within one test don't share one.
 */
const runOrder = (order: OrderRun) => run(order, createSender('7'))
const here = { coordinates: { latitude: 1, longitude: 2 } }

const respondWith = (fields: Partial<PaymentTransaction>) => ({
  transaction: { transaction_id: '9', ...fields } as PaymentTransaction,
})

let create: jest.SpyInstance
// Restoring comes first: it removes the spies of the test before, so that call counts start at
// zero and `create` is a new spy.
beforeEach(() => {
  jest.restoreAllMocks()
  jest.useFakeTimers()
  create = jest
    .spyOn(WalletApi, 'createOrder')
    .mockResolvedValue(respondWith({ status: 'pending' }))
})

// The first row has a code as well, but its status decides the message. A usable description is
// quoted, while "Unknown reason" gives way to the code. The last row has the status "redirect"
// without a `redirect_url`, so there is no page to send the player to.
test.each([
  [{ status: 'cancelled', error_code: '51' }, 'That transfer was cancelled.'],
  [{ error_description: 'Card expired.' }, 'That transfer did not go through. Card expired.'],
  [
    { error_description: 'Unknown reason', error_code: '51' },
    'That transfer did not go through (code 51). Nothing was charged.',
  ],
  [{ error_code: '99' }, 'That transfer did not go through. Nothing was charged.'],
  [{ status: 'redirect' }, 'That transfer did not go through. Nothing was charged.'],
])('a failed payment with %j has the message "%s"', async (fields, message) => {
  // `fields` comes after the default status, so the first and last rows replace "failed" with
  // their own.
  create.mockResolvedValue(respondWith({ status: 'failed', ...fields }))
  expect(await runOrder({ order, item, account })).toMatchObject({ kind: 'failed', message })
})

test('an order is sent with its location, security code and billing address, which PayPal doesn’t need', async () => {
  await runOrder({ order, item, account, billingAddressId: '5', location: here, cvv: '123' })
  await runOrder({ order, item, account: payPal, billingAddressId: '5' })
  const [[sent, payment], [unplaced, byPayPal]] = create.mock.calls
  expect(sent.location).toEqual(here.coordinates)
  expect(payment).toMatchObject({
    account_id: '3',
    amount: order.total_amount,
    cvv: '123',
    billing_address_id: '5',
  })
  // Without a location, `withLocation` hands the order on as it is.
  expect(unplaced).toEqual(order)
  expect(byPayPal).not.toHaveProperty('billing_address_id')
})

// In the first row the cancelling succeeds, so the status is never read. In the second it is
// refused and the payment turns out to be posted. In the third both requests fail, which leaves
// nothing to judge by.
test.each([
  ['a cancelled payment counts as failed', undefined, 'redirect', 'failed'],
  ['cancelling an approved payment leaves it done', new Error('Too late'), 'posted', 'done'],
  ['without a connection, the result is unknown', new Error('No connection'), undefined, 'unknown'],
])('%s', async (_case, refusal, status, kind) => {
  const cancel = jest.spyOn(WalletApi, 'cancelTransaction')
  if (refusal) cancel.mockRejectedValue(refusal)
  else cancel.mockResolvedValue(undefined)
  const getTransaction = jest.spyOn(WalletApi, 'getTransactionById')
  if (status) getTransaction.mockResolvedValue(respondWith({ status }))
  else getTransaction.mockRejectedValue(refusal)
  expect(await cancelPayment('9')).toMatchObject({ kind })
})

test('a payment is polled until it is decided, the polling is aborted, or the provider’s page has been closed too long', async () => {
  // A failed request and a "redirect" both keep the polling going, so the third answer ends it.
  const getTransaction = jest
    .spyOn(WalletApi, 'getTransactionById')
    .mockRejectedValueOnce(new Error('Network error'))
    .mockResolvedValueOnce(respondWith({ status: 'redirect' }))
    .mockResolvedValueOnce(respondWith({ status: 'posted' }))
  const decided = awaitTransaction('9')
  await jest.runAllTimersAsync()
  expect(await decided).toMatchObject({ kind: 'done' })
  expect(getTransaction).toHaveBeenCalledTimes(3)

  getTransaction.mockResolvedValue(respondWith({ status: 'redirect' }))
  const stop = new AbortController()
  const stopped = awaitTransaction('9', { signal: stop.signal })
  // This happens during the first pause, and the signal is checked before the next request, so the
  // count stays at 3.
  stop.abort()
  await jest.runAllTimersAsync()
  expect(await stopped).toMatchObject({ kind: 'pending' })
  expect(getTransaction).toHaveBeenCalledTimes(3)

  // The page stays open until the test calls `close`, which resolves the promise that
  // `openRedirect` awaits.
  let close = () => {}
  jest.spyOn(externalPage, 'showPage').mockReturnValue(
    new Promise(resolve => {
      close = () => resolve('closed')
    }),
  )
  void openRedirect('https://pay.example')
  const unfinished = awaitTransaction('9')
  await jest.advanceTimersByTimeAsync(600_000)
  // One request every 2,000 ms makes 300 in 600,000 ms. That is longer than the timeout of 240,000
  // ms, but each poll moves the deadline while the page is open.
  expect(getTransaction).toHaveBeenCalledTimes(3 + 300)
  close()
  await jest.runAllTimersAsync()
  expect(await unfinished).toMatchObject({ kind: 'pending' })
  // The last poll with the page open set the deadline 240,000 ms ahead, which leaves room for 120
  // more.
  expect(getTransaction).toHaveBeenCalledTimes(3 + 300 + 120)
})
