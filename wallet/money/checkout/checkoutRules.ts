/*
 * Decides which accounts may pay for a set of catalog items, which fee the order then carries and
 * what still blocks the payment. The functions keep no state and leave their arguments unchanged:
 * the account filter sorts a copy, and the fee and item functions return new objects. They meet in
 * the items: their flags and identifiers narrow down the accounts, waive the fee and select the
 * checks. `checkoutBlockers` reads the order's amount but not its fee, so `recalcFees` has to be
 * called again whenever the account or the amount changes.
 */
import type { CatalogItem, DepositLimit, ItemOrder, PaymentAccount } from '@quorvex/api'
import { isBank, isLinkedBank, methodOf, validateCVV } from '@quorvex/wallet/core'
import { depositProblem, pauseProblem, type Restraints } from '../rules/restraints'
import type { CheckoutLocation } from '../transfers/requirements'

/** Returns the accounts that can pay for all of the items, in the order in which they are offered. */
export function filterPurchaseAccounts(
  accounts: PaymentAccount[],
  items: CatalogItem[],
): PaymentAccount[] {
  // Matches both `withdraw` and `instant_withdraw`, so an instant withdrawal must pass the general
  // bank check as well as the linked-bank check below.
  const isWithdrawal = items.some(({ identifier }) => /^(instant_)?withdraw$/.test(identifier))
  const isInstant = items.some(({ identifier }) => identifier === 'instant_withdraw')
  const allowsBalance = items.every(({ wallet_allowed }) => wallet_allowed !== false)
  const restrictedTo = items.find(item => item.restricted_account_types)?.restricted_account_types
  const mayPay = (account: PaymentAccount) =>
    account.status === 'active' &&
    (allowsBalance || !methodOf(account)?.isBalance) &&
    (!isWithdrawal || isBank(account)) &&
    (!isInstant || (isLinkedBank(account) && account.ach_detail?.instant_allowed === true)) &&
    ['card', 'ach'].every(type => !restrictedTo?.includes(type) || account.account_type === type)
  // `filter` makes a new array, so the sorts don't reorder the caller's. The second sort is
  // stable, which leaves accounts of equal priority with the oldest first; swapping the two sorts
  // would let the date override the priority.
  return accounts
    .filter(mayPay)
    .sort((a, b) => Date.parse(a.create_datetime) - Date.parse(b.create_datetime))
    .sort((a, b) => priorityOf(b) - priorityOf(a))
}

/**
 * Higher values are offered first. A default account that is also a placeholder gets 10 - 5 = 5
 * plus the priority of its kind, and an account without a known method gets 0 for its kind.
 */
function priorityOf(account: PaymentAccount): number {
  const { default_account, ibt_placeholder } = account
  const kindPriority = methodOf(account)?.checkoutPriority ?? 0
  return (default_account ? 10 : 0) + (ibt_placeholder ? -5 : 0) + kindPriority
}

/**
 * Returns the order with the fee for the paying account. Unlike `getEffectiveFeeRate`, it compares amounts
 * instead of rates, and doesn't round the items' fee.
 */
export function recalcFees(
  order: ItemOrder,
  items: CatalogItem[],
  account: PaymentAccount,
): ItemOrder {
  const amount = order.amount ?? 0
  // Lines without a matching item or an amount add nothing to the sum.
  const itemsFee = order.items.reduce((sum, line) => {
    const item = items.find(({ item_id }) => item_id === line.item_id)
    return sum + (item?.processing_fee ?? 0) * (line.amount ?? 0)
  }, 0)
  // The epsilon makes up for binary fractions that fall just below half a cent: 1.005 becomes 1.01
  // instead of 1.00.
  const accountFee =
    Math.round(((account.transaction_fee ?? 0) * amount + Number.EPSILON) * 100) / 100
  // The larger fee applies, not the sum, and a single item with `no_fees` waives both. For one
  // line of 50, an item rate of 0.05 gives 2.50 and an account rate of 0.045 gives 2.25, so the
  // fee is 2.50 and the total 52.50.
  const fee = items.some(({ no_fees }) => no_fees) ? 0 : Math.max(itemsFee, accountFee)
  return {
    ...order,
    fee_1: 'Transaction Fee',
    fee_1_amount: fee,
    total_amount: amount + fee,
  }
}

type CheckoutState = {
  order: ItemOrder
  items: CatalogItem[]
  account?: PaymentAccount
  billingAddressId?: string
  code: string
  /** Undefined if the checkout doesn't ask for the location. */
  location?: CheckoutLocation
  restraints: Restraints
  /**
   * Read only if one of the items is a deposit.
   */
  depositLimit?: DepositLimit
}

/** Returns a message for everything that prevents the payment. */
export function checkoutBlockers(state: CheckoutState): string[] {
  const { order, items, account, billingAddressId, code, location, restraints } = state
  // The checks below read the account's method and card, so without an account this is the sole
  // message.
  if (!account) return ['Please select an account']
  // An account without a known method is asked for a billing address, but not for a CVV.
  const { needsAddress = true, needsCvv } = methodOf(account) ?? {}
  const needs = (need: 'billing_address_required' | 'location_required' | 'location_restricted') =>
    items.some(item => item[need])
  const blockers: [string, boolean][] = [
    [
      'Billing address is required',
      needs('billing_address_required') && needsAddress && !billingAddressId,
    ],
    [
      'CVV is not valid',
      needsCvv === true && !validateCVV(code, account.card_detail?.card_brand ?? '').valid,
    ],
    ['Amount is not valid', Number.isNaN(Number.parseFloat(String(order.amount)))],
    ['Items are required', order.items.length === 0],
    [
      'Location is required for an item being purchased',
      location !== undefined &&
        needs('location_required') &&
        location.coordinates?.latitude === undefined,
    ],
    [
      'Your current location is not eligible for this purchase',
      needs('location_restricted') && location?.legal_ind === false,
    ],
  ]
  // A deposit is checked against the limit and the restraints, any other purchase only for a
  // pause. The resulting message goes before the others.
  const transferProblem = items.some(({ identifier }) => identifier === 'deposit')
    ? depositProblem(order.amount, account, restraints, state.depositLimit)
    : pauseProblem(restraints)
  const messages = blockers.filter(([, holds]) => holds).map(([text]) => text)
  return transferProblem ? [transferProblem, ...messages] : messages
}

/** Whether the player must accept the chargeback policy, because the payment could be charged back. */
export function needsChargebackPolicy(items: CatalogItem[]): boolean {
  return items.some(
    ({ transaction_type, identifier }) => transaction_type === 'debit' || identifier === 'deposit',
  )
}

/** Combines the items into one, because `runOrder` takes a single item. */
export function combineItems([first, ...others]: CatalogItem[]): CatalogItem | undefined {
  if (!first) return undefined
  const items = [first, ...others]
  // Whatever isn't overridden here, such as the identifier and the fee rate, comes from the first
  // item, so the order of the items matters. One credit makes the whole a credit, and a
  // requirement of one item applies to the whole.
  return {
    ...first,
    transaction_type: items.some(item => item.transaction_type === 'credit') ? 'credit' : 'debit',
    billing_address_required: items.some(item => item.billing_address_required),
    location_required: items.some(item => item.location_required),
  }
}
