import {
  type CatalogItem,
  type ItemOrder,
  type PaymentAccount,
  type PaymentTransaction,
  UnansweredError,
  WalletApi,
} from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { NotSentError, type Sender, sendPayment, UnknownResultError } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { methodOf } from '@quorvex/wallet/core'
import { redirectIsOpen } from './redirectPage'
import type { CheckoutLocation } from './requirements'
import {
  CANCELLED,
  isAtProvider,
  type TransferEnd,
  type TransferResult,
  toTransferEnd,
} from './transferEnd'

export type OrderRun = {
  order: ItemOrder
  item: CatalogItem
  account: PaymentAccount
  billingAddressId?: string
  location?: CheckoutLocation
  cvv?: string
}

/** Sends the order with its payment and returns how that ended. Never throws. */
export async function runOrder(run: OrderRun, sender: Sender): Promise<TransferResult> {
  try {
    const order = withLocation(run.order, run.location)
    const payment = newTransaction(run)
    const kind = payment.transaction_type === 'credit' ? 'withdrawal' : 'deposit'
    const { transaction, item_order } = await sendPayment(kind, sender, async () => {
      const response = await WalletApi.createOrder(order, payment)
      // Without a transaction, the app can't follow the payment, although it may have been made. So this
      // counts as no response.
      if (!response.transaction) throw new UnansweredError('No transaction')
      return response
    })
    if (!isAtProvider(transaction)) return toTransferEnd(transaction, item_order)
    const url = transaction.redirect_url ?? ''
    return { kind: 'redirect', transaction, order: item_order, url }
  } catch (error) {
    if (error instanceof NotSentError) return { kind: 'kept back' }
    if (error instanceof UnknownResultError) return { kind: 'unknown' }
    return {
      kind: 'failed',
      message: errorMessage(error, 'That transfer could not be completed.'),
    }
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
    // toFixed, because a very small number would otherwise be written as "1e-7".
    qv_client_id: Math.random().toFixed(17),
    player_id: '',
    status: 'pending',
    create_datetime: '',
    last_update_datetime: '',
    ...(billingAddressId &&
      methodOf(account)?.needsAddress !== false && { billing_address_id: billingAddressId }),
  }
}

function withLocation(order: ItemOrder, { coordinates, region }: CheckoutLocation = {}): ItemOrder {
  return coordinates || region ? { ...order, region, location: coordinates } : order
}

type FollowOptions = { timeoutMs?: number; intervalMs?: number; signal?: AbortSignal }

/**
 * Polls a payment until the player has approved or cancelled it on the provider's page. The timeout only
 * starts when that page is closed. Never throws.
 */
export async function awaitTransaction(
  transactionId: string,
  { timeoutMs = 240_000, intervalMs = 2_000, signal }: FollowOptions = {},
): Promise<TransferEnd> {
  let deadline = Date.now() + timeoutMs
  while (Date.now() < deadline && !signal?.aborted) {
    await pause(intervalMs)
    if (signal?.aborted) break
    const payment = await readTransaction(transactionId)
    if (payment && payment.status !== 'redirect') return toTransferEnd(payment)
    if (redirectIsOpen()) deadline = Date.now() + timeoutMs
  }
  return { kind: 'pending' }
}

/** Returns undefined if the request fails. */
export async function readTransaction(
  transactionId: string,
): Promise<PaymentTransaction | undefined> {
  const response = await WalletApi.getTransactionById(transactionId).catch(() => undefined)
  return response?.transaction
}

/**
 * Cancels a payment and returns how it ended. If the player approved it just before, it went through, and the
 * app must say so: otherwise the player would pay again. Never throws.
 */
export async function cancelPayment(transactionId: string): Promise<TransferEnd> {
  const isCancelled = await WalletApi.cancelTransaction(transactionId).then(
    () => true,
    () => false,
  )
  if (isCancelled) return { kind: 'failed', message: CANCELLED }
  const payment = await readTransaction(transactionId)
  return payment && payment.status !== 'redirect' ? toTransferEnd(payment) : { kind: 'unknown' }
}
