import {
  type CatalogItem,
  type ItemOrder,
  LONGEST_CALL_MS,
  type PaymentAccount,
  type PaymentTransaction,
  WalletApi,
} from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { endWrite, KeptBack, UnheardAnswer } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { methodOf } from '@quorvex/wallet/core'
import { type CheckoutLocation, missingFrom, orderRequires } from './requirements'
import { type Sending, sendTransfer } from './sendTransfer'
import {
  CANCELLED,
  endOf,
  isAtProvider,
  type TransferEnd,
  type TransferResult,
} from './transferEnd'

export type OrderRun = {
  order: ItemOrder
  item: CatalogItem
  account: PaymentAccount
  billingAddressId?: string
  location?: CheckoutLocation
  cvv?: string
}

const NOT_COMPLETED = 'That transfer could not be completed.'

const LACKS = {
  address: 'This transfer needs the address on your account. Add it, then try again.',
  location: 'This transfer needs your location. Allow it, then try again.',
}

/** Sends the order with its payment, and tells what became of them. Never throws. */
export async function runOrder(run: OrderRun, sending: Sending): Promise<TransferResult> {
  const { order, item, account, billingAddressId, location } = run
  // The form may have been filled in before the catalogue answered.
  const missing = missingFrom(orderRequires(item, account), billingAddressId, location)
  if (missing) return { kind: 'failed', message: LACKS[missing] }

  try {
    const { transaction, item_order } = await sendTransfer(
      withPlace(order, location),
      newTransaction(run),
      sending,
    )
    return resultOf(transaction, item_order)
  } catch (error) {
    if (error instanceof KeptBack) return { kind: 'kept back' }
    if (error instanceof UnheardAnswer) return { kind: 'unknown', key: error.writeId ?? '' }
    return { kind: 'failed', message: errorMessage(error, NOT_COMPLETED) }
  }
}

function newTransaction({
  order,
  item,
  account,
  billingAddressId,
  cvv = '',
}: OrderRun): PaymentTransaction {
  return {
    transaction_id: '',
    transaction_type: item.transaction_type === 'credit' ? 'credit' : 'debit',
    account_id: account.account_id,
    amount: order.total_amount,
    currency: 'USD',
    description: order.description ?? '',
    external_id: '',
    cvv,
    session_id: '',
    qv_client_id: '',
    player_id: '',
    status: 'pending',
    create_datetime: '',
    last_update_datetime: '',
    ...(billingAddressId &&
      methodOf(account)?.needsAddress && { billing_address_id: billingAddressId }),
  }
}

function withPlace(order: ItemOrder, { coordinates, region }: CheckoutLocation = {}): ItemOrder {
  return coordinates || region ? { ...order, region, location: coordinates } : order
}

type FollowOptions = { timeoutMs?: number; intervalMs?: number; signal?: AbortSignal }

/** Waits until the player is done at the provider's page. Never throws. */
export async function awaitTransaction(
  { transaction_id, qv_client_id = '' }: PaymentTransaction,
  { timeoutMs = 240_000, intervalMs = 2_000, signal }: FollowOptions = {},
): Promise<TransferEnd> {
  const deadline = Date.now() + timeoutMs
  while (Date.now() < deadline && !signal?.aborted) {
    await pause(intervalMs)
    if (signal?.aborted) break
    const answer = await WalletApi.getTransactionById(transaction_id).catch(() => undefined)
    if (!answer || answer.transaction.status === 'redirect') continue
    await endWrite(qv_client_id)
    return endOf(answer.transaction)
  }
  return { kind: 'pending', key: qv_client_id }
}

const CANCEL_AGAIN_MS = 2_000

/**
 * The way to cancel a payment. Tells how it ended: approved just before, it went through, and whoever doesn't
 * hear of it pays twice. "pending" when nobody can tell. Never throws.
 */
export async function callOff(payment: PaymentTransaction): Promise<TransferEnd> {
  const latest = Date.now() + LONGEST_CALL_MS
  for (;;) {
    const isCalledOff = await WalletApi.cancelTransaction(payment.transaction_id).then(
      () => true,
      () => false,
    )
    const end = await awaitTransaction(payment, { timeoutMs: 1, intervalMs: 0 })
    if (end.kind !== 'pending') return end
    if (isCalledOff) {
      await endWrite(payment.qv_client_id ?? '')
      return { kind: 'failed', message: CANCELLED }
    }
    if (Date.now() > latest) return end
    await pause(CANCEL_AGAIN_MS)
  }
}

function resultOf(transaction: PaymentTransaction, order?: ItemOrder): TransferResult {
  if (!isAtProvider(transaction)) return endOf(transaction, order)
  return { kind: 'redirect', transaction, order, url: transaction.redirect_url ?? '' }
}
