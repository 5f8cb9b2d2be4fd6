import { contestPaymentsOf } from '@quorvex/service/contests'
import { payoutsOf } from '@quorvex/service/exchange'
import type { World } from '@quorvex/service/world'
import { itemOf } from './catalogue'
import { FEES } from './limits'
import { masked } from './methods'
import type { Bank, Card, Crypto, Method, Transfer, Wallet } from './state'

const ORDERS_PER_PAGE = 10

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

export function transactionRecord(world: World, made: Transfer) {
  return {
    transaction_id: made.transaction_id,
    transaction_type: itemOf(made).transaction_type,
    account_id: made.method.account_id,
    amount: (made.amount + made.fee) / 100,
    currency: 'USD',
    description: descriptionOf(made),
    external_id: externalId(made),
    qv_client_id: made.client_id,
    player_id: made.player_id,
    status: made.status,
    billing_address_id: made.billing_address_id,
    redirect_url: made.redirect_url,
    error_description: made.reason,
    estimated_settle_datetime:
      made.status === 'pending' ? world.clock.iso(made.settlesAt) : undefined,
    create_datetime: world.clock.iso(made.created),
    last_update_datetime: world.clock.iso(made.changed),
  }
}

export function orderRecord(world: World, made: Transfer) {
  const amount = made.amount / 100
  return {
    item_order_id: made.item_order_id,
    transaction_id: made.transaction_id,
    items: [{ item_id: itemOf(made).item_id, quantity: 1, amount }],
    amount,
    player_id: made.player_id,
    status: made.status,
    ...(made.fee > 0 && { fee_1: 'Transaction Fee', fee_1_amount: made.fee / 100 }),
    total_amount: (made.amount + made.fee) / 100,
    type: 'wallet',
    location: made.location ?? null,
    description: descriptionOf(made),
    create_datetime: world.clock.iso(made.created),
    last_update_datetime: world.clock.iso(made.changed),
  }
}

/**
 * Cash that a player got from settled trades, or paid to and got from contests. It has no transaction,
 * because it didn't enter or leave the exchange.
 */
type InternalPayment = { id: string; description: string; cents: number; at: number }

function internalPaymentsOf(world: World, player_id: string): InternalPayment[] {
  return [
    ...payoutsOf(world, player_id).map(({ payout_id, title, cents, at }) => ({
      id: payout_id,
      description: `Settled: ${title}`,
      cents,
      at,
    })),
    // Newest first. `ordersPage` sorts by time, but keeps this order for payments at the same moment.
    ...contestPaymentsOf(world, player_id)
      .map(({ what, cents, at }, place) => ({ id: `${at}${place}`, description: what, cents, at }))
      .reverse(),
  ]
}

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
  const rows = [
    ...transfers.map(made => ({ at: made.created, made, order: () => orderRecord(world, made) })),
    ...internalPaymentsOf(world, player_id).map(money => ({
      at: money.at,
      made: undefined,
      order: () => internalPaymentRecord(world, player_id, money),
    })),
  ]
    .sort((one, other) => other.at - one.at)
    .slice(page * ORDERS_PER_PAGE, (page + 1) * ORDERS_PER_PAGE)
  const shown = rows.flatMap(({ made }) => made ?? [])
  return {
    item_orders: rows.map(({ order }) => order()),
    items: [...new Set(shown.map(itemOf))],
    transactions: shown.map(made => transactionRecord(world, made)),
    transaction_details: shown.flatMap(detailLines),
    accounts: [...new Set(shown.map(({ method }) => method))].map(method =>
      accountRecord(world, wallet, method),
    ),
  }
}

/** Returns the provider's reference, with which the app captures a PayPal payment. */
export function externalId({ transaction_id }: Transfer): string {
  return `QX-${transaction_id}`
}

function descriptionOf({ kind }: Transfer): string {
  return kind === 'deposit' ? 'Deposit' : 'Withdrawal'
}

function detailLines(made: Transfer) {
  const { transaction_id, amount, fee } = made
  const lines = [{ description: descriptionOf(made), amount: amount / 100 }]
  if (fee > 0) lines.push({ description: 'Transaction Fee', amount: fee / 100 })
  return lines.map((line, place) => ({
    transaction_detail_id: `${transaction_id}${place}`,
    transaction_id,
    ...line,
  }))
}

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
