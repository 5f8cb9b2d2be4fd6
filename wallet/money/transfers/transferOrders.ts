/*
 * Builds the orders for deposits and withdrawals. The two async functions look up the catalogue
 * item, build the order from it, and hand back both only if the total is the one the player agreed
 * to. The two build functions do no lookup and no check, so they can also price an order on their
 * own.
 */
import type { CatalogItem, ItemOrder, PaymentAccount } from '@quorvex/api'
import { peekItem } from '@quorvex/wallet/core'
import { calculateFee, calculateTotal, getEffectiveFeeRate } from '../rules/orderFees'

type TransferOrder = { order: ItemOrder; item: CatalogItem }

/**
 * A deposit also carries over the item's debit_only value, which a withdrawal order doesn't have.
 */
export function buildDepositOrder(item: CatalogItem, account: PaymentAccount, amount: number) {
  return { ...buildOrder(item, account, amount, 'Deposit'), debit_only: item.debit_only }
}

export function buildWithdrawOrder(item: CatalogItem, account: PaymentAccount, amount: number) {
  return buildOrder(item, account, amount, 'Withdrawal')
}

function buildOrder(
  item: CatalogItem,
  account: PaymentAccount,
  amount: number,
  description: string,
): ItemOrder {
  // For example, 100 at a rate of 0.03 gives a fee of 3 and a total of 103. With a fee of 0, both
  // fee fields are left out instead of being set to zero.
  const fee = calculateFee(amount, getEffectiveFeeRate(item, account))
  return {
    item_order_id: '',
    items: [{ item_id: item.item_id, quantity: 1, amount }],
    amount,
    player_id: '',
    status: 'pending',
    ...(fee > 0 && { fee_1: 'Transaction Fee', fee_1_amount: fee }),
    region: '',
    type: 'wallet',
    location: null,
    total_amount: calculateTotal(amount, fee),
    description,
    create_datetime: '',
    last_update_datetime: '',
  }
}

/** Throws if the order's total differs from the one that the player has agreed to. */
export async function makeDepositOrder(
  amount: number,
  account: PaymentAccount,
  agreedTotal: number,
): Promise<TransferOrder> {
  const item = await peekItem('deposit')
  return { order: requireAgreedTotal(buildDepositOrder(item, account, amount), agreedTotal), item }
}

export async function makeWithdrawOrder(
  amount: number,
  account: PaymentAccount,
  agreedTotal: number,
): Promise<TransferOrder> {
  const item = await peekItem('instant_withdraw')
  return { order: requireAgreedTotal(buildWithdrawOrder(item, account, amount), agreedTotal), item }
}

/** The form may have shown a fee before the catalogue was loaded, so the total can differ. */
function requireAgreedTotal(order: ItemOrder, agreedTotal: number): ItemOrder {
  // The match is exact, so a lower total is refused too. The form must round its total the same
  // way as calculateTotal.
  if (order.total_amount === agreedTotal) return order
  throw new Error('The fee has changed. Check the total, then try again.')
}
