import type { CatalogItem, DepositLimit, PaymentAccount } from '@quorvex/api'
import { typedAmount } from '@quorvex/exchange/money'
import { formatCurrency, type PaymentRail } from '@quorvex/wallet/core'
import { paymentMethods } from '../rules/accounts'
import { MIN_DEPOSIT } from '../rules/amounts'
import { getEffectiveFeeRate } from '../rules/orderFees'
import {
  clearsOn,
  type DepositSplit,
  depositSplit,
  railCap,
  railFeeRate,
  railOf,
  railRemaining,
} from '../rules/walletMoney'

export function depositAccounts(accounts: PaymentAccount[]): PaymentAccount[] {
  return paymentMethods(accounts).filter(({ status }) => status === 'active')
}

export function startAmount(shortfall = 0): number {
  return Math.max(MIN_DEPOSIT, Math.ceil(shortfall))
}

/** Amounts to pick, as far as the day allows them. */
export function depositOffers(shortfall: number, leftToday: number) {
  const enough = shortfall > 0 ? startAmount(shortfall) : undefined
  const amounts = enough ? [enough, 50, 100] : [25, 50, 100, 250]
  return [...new Set(amounts)]
    .filter(amount => amount >= MIN_DEPOSIT && amount <= leftToday)
    .map(amount => ({ amount, label: amount === enough ? `$${amount} · covers it` : `$${amount}` }))
}

/** Everything the form tells about the amount, as far as the limits are known. */
export type DepositPlan = {
  amount: number
  limit: DepositLimit
  rail: PaymentRail
  feeRate: number
  split: DepositSplit
  leftToday: number
  clears: Date
  /** What is wrong with the amount. */
  problem?: string
}

export function planDeposit(
  typed: string,
  limit: DepositLimit,
  account?: PaymentAccount,
  item?: CatalogItem,
): DepositPlan {
  const amount = typedAmount(typed) || 0
  const rail = railOf(account)
  const feeRate = item && account ? getEffectiveFeeRate(item, account) : railFeeRate(limit, rail)
  const plan = {
    amount,
    limit,
    rail,
    feeRate,
    split: depositSplit(amount, feeRate, limit),
    leftToday: railRemaining(limit, rail),
    clears: clearsOn(limit),
  }
  return { ...plan, problem: problemOf(typed, plan, account) }
}

function problemOf(
  typed: string,
  { amount, limit, rail, leftToday }: DepositPlan,
  account: PaymentAccount | undefined,
): string | undefined {
  if (!account) return 'Add a payment method to deposit.'
  if (typed.trim() === '') return undefined
  if (amount < MIN_DEPOSIT) return `Minimum deposit is $${MIN_DEPOSIT}.`
  if (amount > leftToday) {
    const cap = formatCurrency(railCap(limit, rail))
    const left = formatCurrency(leftToday)
    return `${RAIL_NAMES[rail]} deposits are limited to ${cap} a day. ${left} left.`
  }
}

const RAIL_NAMES: Record<PaymentRail, string> = {
  ach: 'Bank',
  card: 'Card',
  crypto: 'Crypto',
  paypal: 'PayPal',
}
