/*
 * Sends a deposit or withdrawal through `sendOnce`, together with a trail that describes it.
 * `TRANSFER.find` uses that trail to look the payment up among the player's orders, so an answer
 * that got lost can still be found there.
 */
import {
  type Id,
  type ItemOrder,
  type PaymentTransaction,
  UnansweredError,
  WalletApi,
} from '@quorvex/api'
import { type MoneyWrite, sendOnce } from '@quorvex/frame/writes'

type Answer = Awaited<ReturnType<typeof WalletApi.createOrder>>

/**
 * `find` compares the account, type and total; `itemId` is kept but not compared.
 */
type TransferTrail = Pick<PaymentTransaction, 'account_id' | 'transaction_type'> & {
  itemId: Id | undefined
  total: number
}

/** A deposit or a withdrawal. The latest payments tell whether it got through. */
const TRANSFER: MoneyWrite<TransferTrail, Answer> = {
  name: 'transfer',
  noun: 'payment',
  shownIn: 'at your activity',
  find: async ({ account_id, transaction_type, total }) => {
    const { transactions = [] } = await WalletApi.getMyOrders(0)
    // Ids are compared as strings and amounts as numbers, so account 3 matches "3" and an amount
    // of "25.00" matches 25. Several payments can match, and all are returned.
    return transactions
      .filter(
        made =>
          String(made.account_id) === String(account_id) &&
          made.transaction_type === transaction_type &&
          Number(made.amount) === total,
      )
      .map(transaction => ({
        name: String(transaction.transaction_id),
        at: transaction.create_datetime,
        answer: { transaction },
      }))
  },
}

/** Who pays. */
export type Sending = { playerId: string | undefined }

/** Sends an order with its payment. */
export function sendTransfer(
  order: ItemOrder,
  transaction: PaymentTransaction,
  { playerId }: Sending,
): Promise<Answer> {
  const { account_id, transaction_type } = transaction
  // Undefined for an order without items, which the trail allows.
  const itemId = order.items[0]?.item_id
  return sendOnce({
    kind: TRANSFER,
    trail: { account_id, transaction_type, itemId, total: Number(order.total_amount) },
    playerId,
    known: [],
    send: async () => {
      const answer = await WalletApi.createOrder(order, transaction)
      // It may be paid all the same: the records tell.
      if (!answer?.transaction) throw new UnansweredError('No transaction')
      return answer
    },
  })
}
