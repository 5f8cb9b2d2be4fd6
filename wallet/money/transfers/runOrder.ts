import {
  type CatalogItem,
  type ItemOrder,
  type PaymentAccount,
  type PaymentTransaction,
  WalletApi,
} from '@quorvex/api'
import { mayBeDone } from '@quorvex/frame/writes'
import { methodOf, wait } from '@quorvex/wallet/core'
import { type CheckoutLocation, missingFrom, orderRequires } from './requirements'

export type TransferResult =
  | { kind: 'done'; transaction: PaymentTransaction; order?: ItemOrder }
  | { kind: 'failed'; message: string; transaction?: PaymentTransaction; order?: ItemOrder }
  /** The player goes on at the provider's page. */
  | { kind: 'redirect'; transaction: PaymentTransaction; order?: ItemOrder; url: string }
  /** The service has it, and nobody has told yet how it ended. */
  | { kind: 'pending' }
  /** Nobody can tell whether the service ever had it. */
  | { kind: 'unknown' }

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

/** Sends the order with its payment, and tells what became of them. Never throws. */
export async function runOrder(run: OrderRun): Promise<TransferResult> {
  const { order, item, account, billingAddressId, location } = run
  // The form may have been filled in before the catalogue answered.
  const missing = missingFrom(orderRequires(item, account), billingAddressId, location)
  if (missing) return { kind: 'failed', message: LACKS[missing] }

  const transaction = newTransaction(run)
  try {
    const answer = await WalletApi.createOrder(withPlace(order, location), transaction)
    return outcomeOf(answer.transaction, answer.item_order)
  } catch (error) {
    if (mayBeDone(error)) return findSent(transaction)
    return { kind: 'failed', message: messageOf(error) }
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
    qv_client_id: String(Math.random()),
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

const SEARCHES = 3
const SEARCH_AGAIN_MS = 2_000

/**
 * The answer was lost on the way, or the service failed over it, but the money may have moved: the
 * latest orders tell. What isn't among them yet may still arrive, so it never counts as failed.
 */
async function findSent({ qv_client_id }: PaymentTransaction): Promise<TransferResult> {
  for (let search = 0; search < SEARCHES; search++) {
    await wait(SEARCH_AGAIN_MS)
    const page = await WalletApi.getMyOrders(0).catch(() => undefined)
    const found = page?.transactions?.find(other => other.qv_client_id === qv_client_id)
    if (found) return outcomeOf(found)
  }
  return { kind: 'unknown' }
}

type FollowOptions = { timeoutMs?: number; intervalMs?: number; signal?: AbortSignal }

/** Waits until the player is done at the provider's page. Never throws. */
export async function awaitTransaction(
  transactionId: string,
  { timeoutMs = 240_000, intervalMs = 2_000, signal }: FollowOptions = {},
): Promise<TransferResult> {
  const deadline = Date.now() + timeoutMs
  while (Date.now() < deadline && !signal?.aborted) {
    await wait(intervalMs)
    if (signal?.aborted) break
    const answer = await WalletApi.getTransactionById(transactionId).catch(() => undefined)
    if (answer && answer.transaction.status !== 'redirect') return outcomeOf(answer.transaction)
  }
  return { kind: 'pending' }
}

/** Calls off what the player gave up, and tells whether the service did. Never throws. */
export function abandon(transactionId: string): Promise<boolean> {
  return WalletApi.cancelTransaction(transactionId).then(
    () => true,
    () => false,
  )
}

const DONE = ['posted', 'settled', 'pending', 'complete', 'completed']

function outcomeOf(transaction?: PaymentTransaction, order?: ItemOrder): TransferResult {
  if (!transaction) return { kind: 'failed', message: NOT_COMPLETED }
  const { status, redirect_url } = transaction
  if (status === 'redirect' && redirect_url) {
    return { kind: 'redirect', transaction, order, url: redirect_url }
  }
  if (DONE.includes(String(status))) return { kind: 'done', transaction, order }
  return { kind: 'failed', transaction, order, message: failureText(transaction) }
}

function failureText(transaction: PaymentTransaction): string {
  const { status, error_description, status_message, error_code } = transaction
  if (status === 'cancelled') return 'That transfer was cancelled.'
  const reason = error_description || status_message
  if (reason && !/^unknown/i.test(reason)) return `That transfer did not go through. ${reason}`
  if (error_code && String(error_code) !== '99') {
    return `That transfer did not go through (code ${error_code}). Nothing was charged.`
  }
  return 'That transfer did not go through. Nothing was charged.'
}

const NOT_COMPLETED = 'That transfer could not be completed.'

function messageOf(error: unknown): string {
  return (error instanceof Error && error.message) || NOT_COMPLETED
}
