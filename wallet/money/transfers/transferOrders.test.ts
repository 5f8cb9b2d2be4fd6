import { WalletApi } from '@quorvex/api'
import { getEmptyCardAccount } from '@quorvex/wallet/core'
import { buildDepositOrder, buildWithdrawOrder, makeDepositOrder } from './transferOrders'

const item = { item_id: '7', identifier: 'deposit', processing_fee: 0.02, debit_only: true }
const account = { ...getEmptyCardAccount(), transaction_fee: 0.03 }

test('an order carries the amount on one line, and its fee in the total', () => {
  expect(buildDepositOrder(item, account, 100)).toMatchObject({
    items: [{ item_id: '7', quantity: 1, amount: 100 }],
    fee_1: 'Transaction Fee',
    fee_1_amount: 3,
    total_amount: 103,
    debit_only: true,
  })
  expect(buildWithdrawOrder(item, account, 100)).not.toHaveProperty('debit_only')

  const free = buildDepositOrder({ ...item, no_fees: true }, account, 25.125)
  expect(free).toMatchObject({ amount: 25.125, total_amount: 25.13 })
  expect(free).not.toHaveProperty('fee_1')
})

test('the catalogue is asked until it answers, then never again', async () => {
  const lookUp = jest
    .spyOn(WalletApi, 'getItemByIdentifier')
    .mockResolvedValueOnce({})
    .mockResolvedValue({ item })
  await expect(makeDepositOrder(25, account)).rejects.toThrow(
    'That kind of transfer is not available right now.',
  )
  await makeDepositOrder(25, account)
  await makeDepositOrder(50, account)
  expect(lookUp).toHaveBeenCalledTimes(2)
})
