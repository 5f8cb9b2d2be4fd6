/*
 * Checks how transfer orders are priced and when they are refused. The builders are tested
 * directly with a fixed item and account. The two async makers run against a mocked catalogue
 * request, so their item lookup and their check of the agreed total are covered too.
 */
import { WalletApi } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import {
  buildDepositOrder,
  buildWithdrawOrder,
  makeDepositOrder,
  makeWithdrawOrder,
} from './transferOrders'

/**
 * The two rates differ on purpose: the fee of 3 on 100 expected below can only come from the
 * account's 0.03.
 */
const item = { item_id: '7', identifier: 'deposit', processing_fee: 0.02, debit_only: true }
const account = { ...getEmptyCardAccount(), transaction_fee: 0.03 }

test('an order has one line with the amount, and a total that includes the fee', () => {
  expect(buildDepositOrder(item, account, 100)).toMatchObject({
    items: [{ item_id: '7', quantity: 1, amount: 100 }],
    fee_1: 'Transaction Fee',
    fee_1_amount: 3,
    total_amount: 103,
    debit_only: true,
  })
  expect(buildWithdrawOrder(item, account, 100)).not.toHaveProperty('debit_only')

  // Without a fee, the amount keeps its fraction of a cent, but the total is still rounded to
  // cents.
  const free = buildDepositOrder({ ...item, no_fees: true }, account, 25.125)
  expect(free).toMatchObject({ amount: 25.125, total_amount: 25.13 })
  expect(free).not.toHaveProperty('fee_1')
})

test('a catalogue item is requested until it is found, and cached from then on', async () => {
  const getItem = jest
    .spyOn(WalletApi, 'getItemByIdentifier')
    .mockResolvedValueOnce({})
    .mockResolvedValue({ item })
  await expect(makeDepositOrder(25, account, 25.75)).rejects.toThrow(
    'That kind of transfer is not available right now.',
  )
  await makeDepositOrder(25, account, 25.75)
  await makeDepositOrder(50, account, 51.5)
  // Three calls make two requests: one finds nothing, one finds the item, and the last uses the
  // cache.
  expect(getItem).toHaveBeenCalledTimes(2)
})

test('an order isn’t created if it costs more than the player has agreed to', async () => {
  jest.spyOn(WalletApi, 'getItemByIdentifier').mockResolvedValue({ item })
  const tooMuch = 'The fee has changed. Check the total, then try again.'
  // 102 would be right at the item's 2%, but the account's 3% makes the total 103.
  await expect(makeDepositOrder(100, account, 102)).rejects.toThrow(tooMuch)
  await expect(makeWithdrawOrder(100, account, 102)).rejects.toThrow(tooMuch)
})
