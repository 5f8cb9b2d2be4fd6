import {
  type DepositLimit,
  type PaymentAccount,
  type PlayerBalance,
  serviceTime,
  type WithdrawLimit,
} from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { daysFrom } from '@quorvex/frame/dates'
import { methodOf, type PaymentRail } from '@quorvex/wallet/core'
import { remaining } from './amounts'
import { calculateFee, calculateTotal } from './orderFees'

export type WalletMoney = {
  /** All cash; what is still clearing is part of it. */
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

/** PayPal draws on the card's daily budget, and has a fee of its own. */
const RAILS: Record<PaymentRail, Record<'cap' | 'used' | 'fee', keyof DepositLimit>> = {
  ach: { cap: 'ach_daily_limit', used: 'last_days_ach_deposits', fee: 'ach_fee' },
  card: { cap: 'card_daily_limit', used: 'last_days_card_deposits', fee: 'card_fee' },
  paypal: { cap: 'card_daily_limit', used: 'last_days_card_deposits', fee: 'paypal_fee' },
  crypto: { cap: 'crypto_daily_limit', used: 'last_days_crypto_deposits', fee: 'crypto_fee' },
}

/** One rail for each daily budget. */
export const BUDGETED_RAILS = (Object.keys(RAILS) as PaymentRail[]).filter(
  (rail, place, rails) => rails.findIndex(other => RAILS[other].cap === RAILS[rail].cap) === place,
)

/** How much the rail takes in a day. */
export function railCap(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAILS[rail].cap] ?? 0
}

export function railUsed(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAILS[rail].used] ?? 0
}

/** How much of that can still be deposited today. */
export function railRemaining(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return remaining(railCap(limit, rail), railUsed(limit, rail))
}

export function railFeeRate(limit: DepositLimit | undefined, rail: PaymentRail): number {
  return limit?.[RAILS[rail].fee] ?? 0
}

export type DepositSplit = {
  /** Can be traded with at once. */
  instant: number
  /** Comes when the deposit has cleared. */
  held: number
  fee: number
  charged: number
}

export function depositSplit(amount: number, feeRate: number, limit?: DepositLimit): DepositSplit {
  const room = Math.max(0, limit?.instant_available ?? 0)
  const instant = Math.min(Math.max(0, amount), room)
  const fee = calculateFee(amount, Math.max(0, feeRate))
  return { instant, held: Math.max(0, amount - instant), fee, charged: calculateTotal(amount, fee) }
}

/**
 * How a deposit was split in truth, by the limits before it was sent and after its end: others may have used up
 * the room for it meanwhile. Before they tell of it, the split is as reckoned.
 */
export function splitAsTold(reckoned: DepositSplit, before: DepositLimit, after: DepositLimit) {
  const amount = reckoned.instant + reckoned.held
  const deposited = toCents(depositedToday(after) - depositedToday(before))
  if (deposited < amount) return reckoned
  // Nothing is held while there is room.
  if ((after.instant_available ?? 0) > 0) return { instant: amount, held: 0 }
  const credited = (after.instant_deposits ?? 0) - (before.instant_deposits ?? 0)
  const held = Math.min(amount, remaining(deposited, credited))
  return { instant: toCents(amount - held), held }
}

function depositedToday(limit: DepositLimit): number {
  return BUDGETED_RAILS.reduce((total, rail) => total + railUsed(limit, rail), 0)
}

const USUAL_HOLD_DAYS = 5

/** The day on which a deposit made at `start` can be withdrawn. */
export function clearsOn(limit?: DepositLimit, start = serviceTime()): Date {
  return daysFrom(start, limit?.hold_days || USUAL_HOLD_DAYS)
}

export type WithdrawAllowance = {
  max: number
  limitedBy: 'weekly' | 'withdrawable' | 'daily' | 'none'
  /** Dollars that may still go to banks today. */
  dailyRemaining: number
  /** Withdrawals, not dollars. */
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
