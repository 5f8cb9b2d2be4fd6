import type { CatalogItem, DepositLimit, PaymentAccount } from '@quorvex/api'
import { typedAmount } from '@quorvex/exchange/money'
import type { Want } from '@quorvex/frame/player'
import { formatDate } from '@quorvex/ui'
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

/** Amounts to pick, as far as the day allows them. Only what can be used at once covers a shortfall. */
export function depositOffers(shortfall: number, leftToday: number, limit: DepositLimit) {
  const enough = shortfall > 0 ? startAmount(shortfall) : undefined
  const amounts = enough ? [enough, 50, 100] : [25, 50, 100, 250]
  const covers = (amount: number) => depositSplit(amount, 0, limit).instant >= shortfall
  return [...new Set(amounts)]
    .filter(amount => amount >= MIN_DEPOSIT && amount <= leftToday)
    .map(amount => ({
      amount,
      label: amount === enough && covers(amount) ? `$${amount} · covers it` : `$${amount}`,
    }))
}

/** Why a deposit won't do for what the player is after; nothing when it will. */
export function holdWarning(
  { amount, split, clears, problem }: DepositPlan,
  { shortfall, wanted }: { shortfall: number; wanted: Want },
  limit: DepositLimit,
): { title: string; text: string } | undefined {
  if (amount === 0 || problem) return undefined
  if (shortfall > 0 ? split.instant >= shortfall : split.instant > 0) return undefined
  const day = formatDate(clears, 'date')
  const held = `This deposit would be held until ${day}`
  const title = shortfall > 0 ? `This deposit won't cover this ${wanted}` : held
  if (split.held === 0) {
    return { title, text: `You need ${formatCurrency(shortfall)}.` }
  }
  if (split.instant > 0) {
    const ready = formatCurrency(split.instant)
    return { title, text: `Only ${ready} of it can be used right away, and the rest from ${day}.` }
  }
  const clearing = formatCurrency(readNumber(limit.instant_deposits))
  const most = formatCurrency(readNumber(limit.instant_limit))
  const why = `${clearing} is still clearing against your ${most} instant limit, so new deposits aren't available to trade until then.`
  return { title, text: shortfall > 0 ? `${held}. ${why}` : why }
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
  const amount = typedAmount(typed) || 0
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
