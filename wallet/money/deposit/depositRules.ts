import type { CatalogItem, DepositLimit, PaymentAccount } from '@quorvex/api'
import { formatCurrency, methodOf, type PaymentRail } from '@quorvex/wallet/core'
import type { Hindrance } from '../methods/restraints/restraints'
import { knownMethods } from '../rules/accounts'
import { MIN_DEPOSIT, readNumber } from '../rules/amounts'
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
  return knownMethods(accounts).filter(({ status }) => status === 'active')
}

export function startAmount(shortfall = 0): number {
  return Math.max(MIN_DEPOSIT, Math.ceil(shortfall))
}

/** Amounts to pick, as far as the day allows them. */
export function depositOffers(shortfall: number, leftToday: number) {
  const covers = shortfall > 0 ? startAmount(shortfall) : undefined
  const amounts = covers ? [covers, 50, 100] : [25, 50, 100, 250]
  return [...new Set(amounts)]
    .filter(amount => amount >= MIN_DEPOSIT && amount <= leftToday)
    .map(amount => ({
      amount,
      label: amount === covers ? `$${amount} · covers it` : `$${amount}`,
    }))
}

/** Everything the form tells about the amount, as far as the limits are known. */
export type DepositPlan = {
  amount: number
  rail: PaymentRail | undefined
  feeRate: number
  split: DepositSplit
  leftToday: number
  clears: Date
  /** What is wrong with the amount. */
  problem?: string
}

/** What the player has forbidden the account, or its age does. */
type Restraints = { hindrance?: Hindrance; spendable: number }

const NONE: Restraints = { spendable: Number.POSITIVE_INFINITY }

export function planDeposit(
  typed: string,
  limit: DepositLimit,
  account?: PaymentAccount,
  item?: CatalogItem,
  restraints: Restraints = NONE,
): DepositPlan {
  const amount = readNumber(typed)
  const rail = railOf(account)
  const feeRate = item && account ? getEffectiveFeeRate(item, account) : railFeeRate(limit, rail)
  const plan = {
    amount,
    rail,
    feeRate,
    split: depositSplit(amount, feeRate, limit),
    leftToday: railRemaining(limit, rail),
    clears: clearsOn(limit),
  }
  return { ...plan, problem: problemOf(typed, plan, limit, account, restraints) }
}

function problemOf(
  typed: string,
  { amount, rail, leftToday }: DepositPlan,
  limit: DepositLimit,
  account: PaymentAccount | undefined,
  { hindrance, spendable }: Restraints,
): string | undefined {
  if (!account) return 'Add a payment method to deposit.'
  if (hindrance) return hindrance.problem
  if (typed.trim() === '') return undefined
  if (amount < MIN_DEPOSIT) return `Minimum deposit is $${MIN_DEPOSIT}.`
  if (amount > leftToday) {
    const cap = formatCurrency(railCap(limit, rail))
    const left = formatCurrency(leftToday)
    return `${methodOf(account)?.word} deposits are limited to ${cap} a day. ${left} left.`
  }
  if (amount > spendable) {
    return `Your spending limit on ${account.account_label} leaves ${formatCurrency(spendable)} for now.`
  }
}
