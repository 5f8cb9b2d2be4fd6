import {
  type CatalogItem,
  type ItemOrder,
  LONGEST_CALL_MS,
  type PaymentAccount,
  type PaymentTransaction,
  WalletApi,
} from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { methodOf, wait } from '@quorvex/wallet/core'
import { type CheckoutLocation, missingFrom, orderRequires } from './requirements'
import { sendTransfer } from './sendTransfer'

export type TransferResult =
  | { kind: 'done'; transaction: PaymentTransaction; order?: ItemOrder }
  | { kind: 'failed'; message: string; transaction?: PaymentTransaction; order?: ItemOrder }
  /** The player goes on at the provider's page. */
  | { kind: 'redirect'; transaction: PaymentTransaction; order?: ItemOrder; url: string }
  /** The service has it, and nobody has told yet how it ended. */
  | { kind: 'pending' }
  /** Nobody can tell whether the service ever had it. */
  | { kind: 'unknown' }

export type TransferEnd = Exclude<TransferResult, { kind: 'redirect' }>

export type OrderRun = {
  order: ItemOrder
  item: CatalogItem
  account: PaymentAccount
  billingAddressId?: string
  location?: CheckoutLocation
  cvv?: string
}

const LACKS = {
  address: 'This transfer needs the address on your account. Add it, then try again.',
  location: 'This transfer needs your location. Allow it, then try again.',
}

type Sending = {
  playerId: string | undefined
  /** The answer got lost, and nobody knows yet whether money has moved. */
  onLost?: () => void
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
    return outcomeOf(transaction, item_order)
  } catch (error) {
    if (error instanceof UnheardAnswer) return { kind: 'unknown' }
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
  transactionId: string,
  { timeoutMs = 240_000, intervalMs = 2_000, signal }: FollowOptions = {},
): Promise<TransferEnd> {
  const deadline = Date.now() + timeoutMs
  while (Date.now() < deadline && !signal?.aborted) {
    await wait(intervalMs)
    if (signal?.aborted) break
    const answer = await WalletApi.getTransactionById(transactionId).catch(() => undefined)
    if (answer && answer.transaction.status !== 'redirect') return endOf(answer.transaction)
  }
  return { kind: 'pending' }
}

const CANCEL_AGAIN_MS = 2_000

/**
 * Calls off what the player gave up, and tells how it ended: approved just before, it went through, and
 * whoever doesn't hear of it pays twice. "pending" when nobody can tell. Never throws.
 */
export async function callOff(transactionId: string): Promise<TransferEnd> {
  const latest = Date.now() + LONGEST_CALL_MS
  for (;;) {
    const isCalledOff = await WalletApi.cancelTransaction(transactionId).then(
      () => true,
      () => false,
    )
    const end = await awaitTransaction(transactionId, { timeoutMs: 1, intervalMs: 0 })
    if (end.kind !== 'pending') return end
    if (isCalledOff) return { kind: 'failed', message: CANCELLED }
    if (Date.now() > latest) return end
    await wait(CANCEL_AGAIN_MS)
  }
}

const DONE = ['posted', 'settled', 'pending', 'complete', 'completed']

function outcomeOf(transaction: PaymentTransaction, order?: ItemOrder): TransferResult {
  const { status, redirect_url } = transaction
  if (status === 'redirect' && redirect_url) {
    return { kind: 'redirect', transaction, order, url: redirect_url }
  }
  return endOf(transaction, order)
}

export function endOf(transaction: PaymentTransaction, order?: ItemOrder): TransferEnd {
  if (DONE.includes(String(transaction.status))) return { kind: 'done', transaction, order }
  return { kind: 'failed', transaction, order, message: failureText(transaction) }
}

function failureText(transaction: PaymentTransaction): string {
  const { status, error_description, status_message, error_code } = transaction
  if (status === 'cancelled') return CANCELLED
  const reason = error_description || status_message
  if (reason && !/^unknown/i.test(reason)) return `That transfer did not go through. ${reason}`
  if (error_code && String(error_code) !== '99') {
    return `That transfer did not go through (code ${error_code}). Nothing was charged.`
  }
  return 'That transfer did not go through. Nothing was charged.'
}

const CANCELLED = 'That transfer was cancelled.'

const NOT_COMPLETED = 'That transfer could not be completed.'
