import { type Id, type ItemOrder, type PaymentTransaction, WalletApi } from '@quorvex/api'
import {
  NothingDone,
  sendOnce,
  UnheardAnswer,
  unheardWrites,
  type WriteKind,
} from '@quorvex/frame/writes'
import { randomId } from '@quorvex/platform/randomId'
import { hashKey } from '@tanstack/react-query'

type Answer = Awaited<ReturnType<typeof WalletApi.createOrder>>

/** What the player wants, and the key by which the service knows a repeat. */
type TransferTrail = Pick<PaymentTransaction, 'account_id' | 'transaction_type'> & {
  itemId: Id | undefined
  total: number
  clientId: string
}

export const TRANSFER: WriteKind<TransferTrail, Answer> = {
  name: 'transfer',
  traces: async ({ clientId }) => {
    const { transactions = [] } = await WalletApi.getMyOrders(0)
    return transactions
      .filter(({ qv_client_id }) => qv_client_id === clientId)
      .map(transaction => ({ answer: { transaction } }))
  },
  tracesIn: () => [],
  nothing: 'The connection broke, and your transfer didn’t get through. Nothing was charged.',
  unclear: 'We couldn’t confirm your transfer. Look at your activity before you try again.',
  done: 'Your transfer got through. Your activity tells how it stands.',
}

/** The keys of what got no answer. Tried again, it carries the same one: nothing is paid twice. */
const openKeys = new Map<string, string>()

type Sending = { playerId: string | undefined; onLost?: () => void }

/** Sends an order with its payment. Fails only when it is certain that no money has moved. */
export async function sendTransfer(
  order: ItemOrder,
  transaction: PaymentTransaction,
  { playerId, onLost }: Sending,
): Promise<Answer> {
  const { account_id, transaction_type } = transaction
  const wanted = {
    account_id,
    transaction_type,
    itemId: order.items[0]?.item_id,
    total: Number(order.total_amount),
  }
  const name = hashKey([playerId, wanted])
  const clientId = openKeys.get(name) ?? (await leftBehind(wanted, playerId)) ?? randomId()
  openKeys.set(name, clientId)
  const answer = await sendOnce({
    kind: TRANSFER,
    trail: { ...wanted, clientId },
    known: [],
    playerId,
    send: () => WalletApi.createOrder(order, { ...transaction, qv_client_id: clientId }),
    onLost,
  }).catch(failure => {
    const isOpen = failure instanceof NothingDone || failure instanceof UnheardAnswer
    if (!isOpen) openKeys.delete(name)
    throw failure
  })
  openKeys.delete(name)
  return answer
}

/** The key of the same transfer, sent before the app was closed or by another tab. */
async function leftBehind(
  wanted: Omit<TransferTrail, 'clientId'>,
  playerId: string | undefined,
): Promise<string | undefined> {
  const writes = await unheardWrites<TransferTrail>(TRANSFER, playerId)
  const trails = writes.map(({ trail }) => trail)
  return trails.find(({ clientId: _key, ...trail }) => hashKey([trail]) === hashKey([wanted]))
    ?.clientId
}
