/*
 * Turns the state of a wallet into the JSON records that the payment endpoints return. The state
 * counts money in whole cents, and the records give dollars. `ordersPage` builds on the functions
 * for single records: it merges transfers with internal payments, cuts one page from them, and
 * adds the items, transactions and accounts to which the transfers on that page refer.
 */
import { contestPaymentsOf } from '@quorvex/service/contests'
import { payoutsOf } from '@quorvex/service/exchange'
import type { World } from '@quorvex/service/world'
import { itemOf } from './catalogue'
import { FEES } from './limits'
import { masked } from './methods'
import type { Bank, Card, Crypto, Method, Transfer, Wallet } from './state'

const ORDERS_PER_PAGE = 10

/**
 * A method has details only for the kinds of data it holds. For the others `&&` gives undefined,
 * and JSON then leaves the key out. The details repeat the id and the dates of the account,
 * because they have none of their own.
 */
export function accountRecord(world: World, { player_id }: Wallet, method: Method) {
  const { account_id } = method
  const dates = {
    create_datetime: world.clock.iso(method.created),
    last_update_datetime: world.clock.iso(method.changed),
  }
  return {
    account_id,
    player_id,
    account_type: method.account_type,
    account_label: method.account_label,
    status: method.status,
    transaction_fee: FEES[method.account_type],
    default_account: method.default_account,
    default_billing_address_id: method.default_billing_address_id,
    ibt_placeholder: method.ibt_placeholder,
    redirect_url: method.redirect_url,
    ...dates,
    card_detail: method.card && { account_id, ...cardRecord(method.card, method), ...dates },
    ach_detail: method.bank && { account_id, ...bankRecord(method.bank), ...dates },
    crypto_detail: method.crypto && { account_id, ...cryptoRecord(method.crypto), ...dates },
  }
}

/**
 * `amount` includes the fee here, unlike in `orderRecord`: 5000 cents with a fee of 150 give 51.5
 * here, but an `amount` of 50 and a `total_amount` of 51.5 there. The estimated settling time
 * exists only while the transfer is pending.
 */
export function transactionRecord(world: World, transfer: Transfer) {
  return {
    transaction_id: transfer.transaction_id,
    transaction_type: itemOf(transfer).transaction_type,
    account_id: transfer.method.account_id,
    amount: (transfer.amount + transfer.fee) / 100,
    currency: 'USD',
    description: descriptionOf(transfer),
    external_id: externalId(transfer),
    qv_client_id: transfer.client_id,
    player_id: transfer.player_id,
    status: transfer.status,
    billing_address_id: transfer.billing_address_id,
    redirect_url: transfer.redirect_url,
    error_description: transfer.reason,
    estimated_settle_datetime:
      transfer.status === 'pending' ? world.clock.iso(transfer.settlesAt) : undefined,
    create_datetime: world.clock.iso(transfer.created),
    last_update_datetime: world.clock.iso(transfer.changed),
  }
}

/**
 * Without a fee the spread gets `false`, which adds nothing, so the two fee keys are missing
 * rather than zero.
 */
export function orderRecord(world: World, transfer: Transfer) {
  const amount = transfer.amount / 100
  return {
    item_order_id: transfer.item_order_id,
    transaction_id: transfer.transaction_id,
    items: [{ item_id: itemOf(transfer).item_id, quantity: 1, amount }],
    amount,
    player_id: transfer.player_id,
    status: transfer.status,
    ...(transfer.fee > 0 && { fee_1: 'Transaction Fee', fee_1_amount: transfer.fee / 100 }),
    total_amount: (transfer.amount + transfer.fee) / 100,
    type: 'wallet',
    location: transfer.location ?? null,
    description: descriptionOf(transfer),
    create_datetime: world.clock.iso(transfer.created),
    last_update_datetime: world.clock.iso(transfer.changed),
  }
}

/**
 * Cash that a player got from settled trades, or paid to and got from contests. It has no transaction,
 * because it didn't enter or leave the exchange.
 */
type InternalPayment = { id: string; description: string; cents: number; at: number }

/**
 * The index in a contest payment's id is taken before the list is reversed. A newer payment at the
 * end of the original list therefore doesn't change the ids of older ones. The index also tells
 * apart payments of the same moment: time 1000 and index 2 give '10002'.
 */
function internalPaymentsOf(world: World, player_id: string): InternalPayment[] {
  return [
    ...payoutsOf(world, player_id).map(({ payout_id, title, cents, at }) => ({
      id: payout_id,
      description: `Settled: ${title}`,
      cents,
      at,
    })),
    // Newest first. `ordersPage` sorts by time, which keeps this order for
    // payments made at the same moment.
    ...contestPaymentsOf(world, player_id)
      .map(({ what, cents, at }, index) => ({ id: `${at}${index}`, description: what, cents, at }))
      .reverse(),
  ]
}

/**
 * Has the shape of `orderRecord` but no `transaction_id` and no items. There is no fee, so both
 * amounts are the same.
 */
function internalPaymentRecord(
  world: World,
  player_id: string,
  { id, description, cents, at }: InternalPayment,
) {
  return {
    item_order_id: id,
    items: [],
    amount: cents / 100,
    player_id,
    status: 'settled',
    total_amount: cents / 100,
    type: 'wallet',
    location: null,
    description,
    create_datetime: world.clock.iso(at),
    last_update_datetime: world.clock.iso(at),
  }
}

/**
 * Returns a page of the wallet's history, newest first: deposits and withdrawals, payouts of trades, and
 * payments to and from contests. `page` counts pages, not orders.
 */
export function ordersPage(world: World, wallet: Wallet, page: number) {
  const { player_id, transfers } = wallet
  // Pages start at 0, so page 2 holds rows 20 to 29. A page past the end gives empty lists.
  const rows = [
    ...transfers.map(transfer => ({
      at: transfer.created,
      transfer,
      // A function, so that records are built only for the rows that remain after the cut, not for
      // the whole history.
      order: () => orderRecord(world, transfer),
    })),
    ...internalPaymentsOf(world, player_id).map(money => ({
      at: money.at,
      transfer: undefined,
      order: () => internalPaymentRecord(world, player_id, money),
    })),
  ]
    .sort((one, other) => other.at - one.at)
    .slice(page * ORDERS_PER_PAGE, (page + 1) * ORDERS_PER_PAGE)
  // Internal payments have no transfer, and `flatMap` drops them because they give an empty list.
  // The lists built from `shown` can therefore be shorter than `item_orders`.
  const shown = rows.flatMap(({ transfer }) => transfer ?? [])
  // The sets compare objects by identity: ten deposits with the same card share one `method`
  // object and give one account. Accounts come from the transfers and not from `wallet.methods`,
  // so an order on the page brings its account along whatever the wallet lists now.
  return {
    item_orders: rows.map(({ order }) => order()),
    items: [...new Set(shown.map(itemOf))],
    transactions: shown.map(transfer => transactionRecord(world, transfer)),
    transaction_details: shown.flatMap(detailLines),
    accounts: [...new Set(shown.map(({ method }) => method))].map(method =>
      accountRecord(world, wallet, method),
    ),
  }
}

/** Returns the provider's reference, with which the app captures a PayPal payment. */
export function externalId({ transaction_id }: Transfer): string {
  // The reference isn't stored. The capture endpoint computes it again for each transfer and
  // compares, so a change of format also changes the references of existing transfers.
  return `QX-${transaction_id}`
}

function descriptionOf({ kind }: Transfer): string {
  return kind === 'deposit' ? 'Deposit' : 'Withdrawal'
}

/**
 * The position of a line completes its id: transaction `T` has `T0` for the amount and, if there
 * is a fee, `T1` for the fee.
 */
function detailLines(transfer: Transfer) {
  const { transaction_id, amount, fee } = transfer
  const lines = [{ description: descriptionOf(transfer), amount: amount / 100 }]
  if (fee > 0) lines.push({ description: 'Transaction Fee', amount: fee / 100 })
  return lines.map((line, index) => ({
    transaction_detail_id: `${transaction_id}${index}`,
    transaction_id,
    ...line,
  }))
}

/**
 * Everything in `Card` except `lastFour` goes into the record, so a field added to that type also
 * reaches the app. `bankRecord` names its fields one by one instead.
 */
function cardRecord({ lastFour, ...card }: Card, { default_billing_address_id }: Method) {
  return {
    ...card,
    masked_card_number: `****${lastFour}`,
    default_address_id: default_billing_address_id,
    status: 'active',
  }
}

export function bankRecord({ bank_name, lastFour }: Bank) {
  return {
    bank_name,
    account_type: 'checking',
    masked_account_number: `****${lastFour}`,
    ach_type: 'ibf',
    instant_allowed: true,
  }
}

function cryptoRecord({ chain, deposit_address }: Crypto) {
  return { chain, token: 'usdc', deposit_address, masked_address: masked(deposit_address) }
}
