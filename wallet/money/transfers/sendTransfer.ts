import { type Id, type ItemOrder, type PaymentTransaction, WalletApi } from '@quorvex/api'
import { type MoneyWrite, type Press, sendOnce } from '@quorvex/frame/writes'
import { endOf, isAtProvider } from './transferEnd'

type Answer = Awaited<ReturnType<typeof WalletApi.createOrder>>

/** What the player wants: the same, sent again, is the same payment. */
export type TransferTrail = Pick<PaymentTransaction, 'account_id' | 'transaction_type'> & {
  itemId: Id | undefined
  total: number
}

export function isDeposit({ transaction_type }: TransferTrail): boolean {
  return transaction_type === 'debit'
}

export const TRANSFER: MoneyWrite<TransferTrail, Answer> = {
  name: 'transfer',
  noun: 'payment',
  about: ({ itemId }) => itemId,
  hasKey: true,
  isUndecided: ({ transaction }) => isAtProvider(transaction),
  traces: async (_trail, { id, leftAtThere }) => {
    const transaction = await findTransaction(id, leftAtThere)
    if (!transaction) return []
    const end = endOf(transaction)
    if (end.kind === 'failed' && !isAtProvider(transaction)) throw new Error(end.message)
    return [{ answer: { transaction } }]
  },
  tracesIn: () => [],
  done: 'Your payment got through. Your activity tells how it stands.',
  nothing: 'Your payment didn’t get through. Nothing was charged.',
  unclear:
    'We couldn’t confirm your payment yet. Look at your activity, or send the same once more: it’s paid only once.',
}

/** Nobody knows the service's clock better than that. */
const CLOCK_SLACK_MS = 60_000
const MOST_PAGES = 20

/** The history tells of settled trades too, the latest first: it may take some pages. */
async function findTransaction(key: string, sentAt: number) {
  for (let page = 0; page < MOST_PAGES; page += 1) {
    const { item_orders = [], transactions = [] } = await WalletApi.getMyOrders(page)
    const found = transactions.find(({ qv_client_id }) => qv_client_id === key)
    if (found) return found
    const oldest = item_orders[item_orders.length - 1]
    if (!oldest || Date.parse(oldest.create_datetime) < sentAt - CLOCK_SLACK_MS) return undefined
  }
}

/** Who pays, and where the wait shows. */
export type Sending = Pick<Press<TransferTrail, Answer>, 'playerId' | 'stillLasts' | 'onSilence'>

/** Sends an order with its payment. Each answers to the payment's key. */
export async function sendTransfer(
  order: ItemOrder,
  transaction: PaymentTransaction,
  sending: Sending,
): Promise<Answer> {
  let sentAs = ''
  const answer = await sendOnce({
    ...sending,
    kind: TRANSFER,
    trail: {
      account_id: transaction.account_id,
      transaction_type: transaction.transaction_type,
      itemId: order.items[0]?.item_id,
      total: Number(order.total_amount),
    },
    known: [],
    send: key => {
      sentAs = key
      return WalletApi.createOrder(order, { ...transaction, qv_client_id: key })
    },
  })
  return { ...answer, transaction: { ...answer.transaction, qv_client_id: sentAs } }
}
