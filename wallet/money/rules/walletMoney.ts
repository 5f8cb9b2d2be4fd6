import {
  type DepositLimit,
  type PaymentAccount,
  type PlayerBalance,
  serviceTime,
  type WithdrawLimit,
} from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import { addDays } from '@quorvex/frame/dates'
import { methodOf, type PaymentRail } from '@quorvex/wallet/core'
import { remaining } from './amounts'
import { calculateFee, calculateTotal } from './orderFees'

export type WalletMoney = {
  /** All cash, including deposits that are still clearing. */
  availableToTrade: number
  withdrawable: number
  /** Deposits that the banks can still take back. */
  clearing: number
  promo: number
  hasClearing: boolean
}

export function walletMoney(balance?: PlayerBalance, limit?: DepositLimit): WalletMoney {
  const availableToTrade = balance?.balance ?? 0
  const clearing = Math.max(0, limit?.instant_deposits ?? 0)
  return {
    availableToTrade,
    withdrawable: remaining(balance?.balance, clearing),
    clearing,
    promo: balance?.promo_balance ?? 0,
    hasClearing: clearing > 0,
  }
}

export function railOf(account?: PaymentAccount): PaymentRail {
  return methodOf(account)?.rail ?? 'card'
}

/**
 * The fields that hold each payment network's limit and fee. PayPal shares the daily limit of cards, but has
 * its own fee.
 */
const RAIL_FIELDS: Record<PaymentRail, Record<'cap' | 'used' | 'fee', keyof DepositLimit>> = {
  ach: { cap: 'ach_daily_limit', used: 'last_days_ach_deposits', fee: 'ach_fee' },
  card: { cap: 'card_daily_limit', used: 'last_days_card_deposits', fee: 'card_fee' },
  paypal: { cap: 'card_daily_limit', used: 'last_days_card_deposits', fee: 'paypal_fee' },
  crypto: { cap: 'crypto_daily_limit', used: 'last_days_crypto_deposits', fee: 'crypto_fee' },
}

/** One payment network for each daily limit. PayPal isn't listed, because it shares the limit of cards. */
export const RAILS_WITH_OWN_LIMIT = (Object.keys(RAIL_FIELDS) as PaymentRail[]).filter(
  (rail, index, rails) =>
    rails.findIndex(other => RAIL_FIELDS[other].cap === RAIL_FIELDS[rail].cap) === index,
)

/** Returns how much can be deposited per day. */
export function railCap(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAIL_FIELDS[rail].cap] ?? 0
}

export function railUsed(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAIL_FIELDS[rail].used] ?? 0
}

/** Returns how much can still be deposited today. */
export function railRemaining(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return remaining(railCap(limit, rail), railUsed(limit, rail))
}

export function railFeeRate(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAIL_FIELDS[rail].fee] ?? 0
}

export type DepositSplit = {
  /** Available for trading at once. */
  instant: number
  /** Available once the deposit has cleared. */
  held: number
  fee: number
  charged: number
}

export function depositSplit(amount: number, feeRate: number, limit?: DepositLimit): DepositSplit {
  const instantAvailable = Math.max(0, limit?.instant_available ?? 0)
  const instant = Math.min(Math.max(0, amount), instantAvailable)
  const fee = calculateFee(amount, Math.max(0, feeRate))
  return { instant, held: Math.max(0, amount - instant), fee, charged: calculateTotal(amount, fee) }
}

/**
 * Works out how much of a deposit was available at once, from the limits before and after it. This can
 * differ from the expected split, because other deposits may have used up the instant limit in the
 * meantime. While the limits don't include the deposit yet, returns the expected split.
 */
export function calculateActualSplit(
  expected: DepositSplit,
  before: DepositLimit,
  after: DepositLimit,
) {
  const amount = expected.instant + expected.held
  const deposited = roundToCents(depositedToday(after) - depositedToday(before))
  if (deposited < amount) return expected
  // If some of the instant limit is left, nothing was held.
  if ((after.instant_available ?? 0) > 0) return { instant: amount, held: 0 }
  const credited = (after.instant_deposits ?? 0) - (before.instant_deposits ?? 0)
  const held = Math.min(amount, remaining(deposited, credited))
  return { instant: roundToCents(amount - held), held }
}

function depositedToday(limit: DepositLimit): number {
  return RAILS_WITH_OWN_LIMIT.reduce((total, rail) => total + railUsed(limit, rail), 0)
}

const DEFAULT_HOLD_DAYS = 5

/** Returns when a deposit made at `start` can be withdrawn. */
export function clearsOn(limit?: DepositLimit, start = serviceTime()): Date {
  return addDays(start, limit?.hold_days || DEFAULT_HOLD_DAYS)
}

export type WithdrawAllowance = {
  max: number
  limitedBy: 'weekly' | 'withdrawable' | 'daily' | 'none'
  /** Dollars that can still be withdrawn today. */
  dailyRemaining: number
  /** The number of withdrawals, not dollars. */
  weeklyRemaining: number
}

export function withdrawAllowance(money: WalletMoney, limit?: WithdrawLimit): WithdrawAllowance {
  const { withdrawable } = money
  const dailyRemaining = remaining(limit?.ach_daily_limit, limit?.last_days_ach_withdraws)
  const weeklyRemaining = Math.max(
    0,
    (limit?.withdraws_per_week ?? 0) - (limit?.week_withdraw_count ?? 0),
  )
  const left = { dailyRemaining, weeklyRemaining }
  if (weeklyRemaining === 0) return { max: 0, limitedBy: 'weekly', ...left }

  const max = Math.min(withdrawable, dailyRemaining)
  if (max === 0 || withdrawable < dailyRemaining) return { max, limitedBy: 'withdrawable', ...left }
  return { max, limitedBy: dailyRemaining < withdrawable ? 'daily' : 'none', ...left }
}
