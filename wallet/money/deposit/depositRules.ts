/*
 * Turns the typed text, the limits and the account into a `DepositPlan`, the single source for
 * what the form shows and what is sent. `planDeposit` works out the amount, then the fee rate,
 * then the split that depends on both, and finally asks `problemOf` for a reason to refuse. It is
 * plain calculation, so `useDeposit` can repeat it on every render.
 */
import type { CatalogItem, DepositLimit, PaymentAccount } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import type { PaymentRail } from '@quorvex/wallet/core'
import { paymentMethods } from '../rules/accounts'
import { MIN_DEPOSIT } from '../rules/amounts'
import { getEffectiveFeeRate } from '../rules/orderFees'
import { depositProblem, isPaused, maxDepositToday, type Restraints } from '../rules/restraints'
import {
  clearsOn,
  type DepositSplit,
  depositSplit,
  railFeeRate,
  railOf,
} from '../rules/walletMoney'

export function depositAccounts(accounts: PaymentAccount[]): PaymentAccount[] {
  return paymentMethods(accounts).filter(({ status }) => status === 'active')
}

/**
 * Rounds up to whole dollars so that the deposit covers the shortfall, and never goes below the
 * minimum.
 */
export function initialAmount(shortfall = 0): number {
  return Math.max(MIN_DEPOSIT, Math.ceil(shortfall))
}

/** Suggested amounts, as far as today's limit allows them. */
export function suggestDeposits(shortfall: number, leftToday: number) {
  // Stays undefined without a shortfall, so that no suggestion is labelled as covering it.
  const coveringAmount = shortfall > 0 ? initialAmount(shortfall) : undefined
  const amounts = coveringAmount ? [coveringAmount, 50, 100] : [25, 50, 100, 250]
  return [...new Set(amounts)]
    .filter(amount => amount >= MIN_DEPOSIT && amount <= leftToday)
    .map(amount => ({
      amount,
      label: amount === coveringAmount ? `$${amount} · covers it` : `$${amount}`,
    }))
}

/** What the form shows for the typed amount. */
export type DepositPlan = {
  amount: number
  limit: DepositLimit
  rail: PaymentRail
  feeRate: number
  split: DepositSplit
  leftToday: number
  clearsAt: Date
  /** Why the deposit isn't possible. */
  problem?: string
}

export function planDeposit(
  typed: string,
  limit: DepositLimit,
  restraints: Restraints,
  account?: PaymentAccount,
  item?: CatalogItem,
): DepositPlan {
  // Text that yields no number counts as 0, which keeps `NaN` out of the split.
  const amount = parseAmount(typed) || 0
  const rail = railOf(account)
  // Until the item and the account are both known, the rate from the limits stands in, so the fee
  // shown can change once the item has loaded.
  const feeRate = item && account ? getEffectiveFeeRate(item, account) : railFeeRate(limit, rail)
  const plan = {
    amount,
    limit,
    rail,
    feeRate,
    split: depositSplit(amount, feeRate, limit),
    leftToday: maxDepositToday(account, restraints, limit),
    clearsAt: clearsOn(limit),
  }
  return { ...plan, problem: problemOf(typed, plan, restraints, account) }
}

/**
 * The first reason found wins: no account, then too small an amount, then the limits and
 * restraints.
 */
function problemOf(
  typed: string,
  { amount, limit }: DepositPlan,
  restraints: Restraints,
  account: PaymentAccount | undefined,
): string | undefined {
  if (!account) return 'Add a payment method to deposit.'
  // During a pause the minimum is skipped, so that `depositProblem` gets to answer instead of
  // advice to enter more. An empty field gives no message, but `canPay` still refuses its amount
  // of 0.
  if (amount < MIN_DEPOSIT && !isPaused(restraints)) {
    return typed.trim() === '' ? undefined : `Minimum deposit is $${MIN_DEPOSIT}.`
  }
  return depositProblem(amount, account, restraints, limit)
}
