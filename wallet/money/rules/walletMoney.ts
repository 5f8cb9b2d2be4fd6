import {
  type DepositLimit,
  type PaymentAccount,
  type PaymentTransaction,
  type PlayerBalance,
  serviceTime,
  type WithdrawLimit,
} from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { timeOf } from '@quorvex/ui'
import { methodOf, type PaymentRail } from '@quorvex/wallet/core'
import { readNumber, remaining } from './amounts'

export type WalletMoney = {
  /** All cash; what is still clearing is part of it. */
  availableToTrade: number
  withdrawable: number
  /** How much of the balance is still clearing: of a deposit lost in trades since, what is left. */
  clearing: number
  /** Of deposits above the instant limit: in the balance once it has cleared. */
  onItsWay: number
  promo: number
  hasClearing: boolean
}

export function walletMoney(balance?: PlayerBalance, limit?: DepositLimit): WalletMoney {
  const availableToTrade = readNumber(balance?.balance)
  const deposited = Math.max(0, readNumber(balance?.clearing_balance ?? limit?.instant_deposits))
  const clearing = Math.min(Math.max(0, availableToTrade), deposited)
  return {
    availableToTrade,
    withdrawable: remaining(balance?.balance, deposited),
    clearing,
    onItsWay: readNumber(balance?.held_balance ?? limit?.held_deposits),
    promo: readNumber(balance?.promo_balance),
    hasClearing: clearing > 0,
  }
}

/** Until there is an account, a card is what most players pay with. */
export function railOf(account?: PaymentAccount): PaymentRail | undefined {
  return account ? methodOf(account)?.rail : 'card'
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

/** How much the rail takes in a day. No known rail takes nothing. */
export function railCap(limit: DepositLimit | undefined, rail?: PaymentRail): number {
  return readNumber(rail && limit?.[RAILS[rail].cap])
}

export function railUsed(limit: DepositLimit | undefined, rail?: PaymentRail): number {
  return readNumber(rail && limit?.[RAILS[rail].used])
}

/** How much of that can still be deposited today. */
export function railRemaining(limit: DepositLimit | undefined, rail?: PaymentRail): number {
  return remaining(railCap(limit, rail), railUsed(limit, rail))
}

export function railFeeRate(limit: DepositLimit | undefined, rail?: PaymentRail): number {
  return readNumber(rail && limit?.[RAILS[rail].fee])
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
  const room = Math.max(0, readNumber(limit?.instant_available))
  const instant = Math.min(Math.max(0, amount), room)
  const fee = toCents(amount * Math.max(0, feeRate))
  return { instant, held: Math.max(0, amount - instant), fee, charged: toCents(amount + fee) }
}

/**
 * How much of a deposit that went through can be traded with. Its own record tells, for another deposit may
 * have used the instant limit up while this one was approved; without that, it's as it was split when sent.
 */
export function creditedOf(
  { status, credited_amount }: Pick<PaymentTransaction, 'status' | 'credited_amount'>,
  amount: number,
  { instant }: DepositSplit,
): number {
  if (!isClearing(status)) return amount
  return credited_amount === undefined ? instant : readNumber(credited_amount)
}

const USUAL_HOLD_DAYS = 5

/** The day on which a deposit made at `start` can be withdrawn. */
export function clearsOn(limit?: DepositLimit, start = serviceTime()): Date {
  const day = new Date(start)
  day.setDate(day.getDate() + (readNumber(limit?.hold_days) || USUAL_HOLD_DAYS))
  return day
}

/**
 * The day by which all that is clearing can be withdrawn. Unknown when none of these payments is a
 * deposit that still clears.
 */
export function allClearBy(
  payments: PaymentTransaction[],
  limit: DepositLimit | undefined,
): Date | undefined {
  const days = payments
    .filter(({ transaction_type, status }) => transaction_type === 'debit' && isClearing(status))
    .map(({ estimated_settle_datetime, create_datetime }) =>
      estimated_settle_datetime
        ? timeOf(estimated_settle_datetime)
        : clearsOn(limit, new Date(timeOf(create_datetime))).getTime(),
    )
    .filter(Number.isFinite)
  return days.length > 0 ? new Date(Math.max(...days)) : undefined
}

function isClearing(status: string): boolean {
  return ['pending', 'processing'].includes(status.toLowerCase())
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
    readNumber(limit?.withdraws_per_week) - readNumber(limit?.week_withdraw_count),
  )
  const left = { dailyRemaining, weeklyRemaining }
  if (weeklyRemaining === 0) return { max: 0, limitedBy: 'weekly', ...left }

  const max = Math.min(withdrawable, dailyRemaining)
  if (max === 0 || withdrawable < dailyRemaining) return { max, limitedBy: 'withdrawable', ...left }
  return { max, limitedBy: dailyRemaining < withdrawable ? 'daily' : 'none', ...left }
}
