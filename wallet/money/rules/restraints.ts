import type { AccountLimit, AccountSnooze, DepositLimit, PaymentAccount } from '@quorvex/api'
import { formatLocalDate, hasPassed } from '@quorvex/frame/dates'
import { formatCurrency, type PaymentRail } from '@quorvex/wallet/core'
import { remaining } from './amounts'
import { railCap, railOf, railRemaining } from './walletMoney'

/**
 * The player's own restrictions on one payment method. If they haven't been loaded, the app allows
 * everything, and the service decides.
 */
export type Restraints = { pause?: AccountSnooze | null; limit?: AccountLimit | null; now: number }

export function isPaused({ pause, now }: Restraints): boolean {
  return pause?.status === 'active' && !hasPassed(pause.end_datetime, now)
}

/** Returns how much the player's own spending limit still allows, or Infinity without a limit. */
export function ownLimitLeft({ limit, now }: Restraints): number {
  if (limit?.status !== 'active') return Number.POSITIVE_INFINITY
  // A new period has started since the limit was fetched.
  const spent = hasPassed(limit.reset_datetime, now) ? 0 : limit.current_amount
  return remaining(limit.limit_amount, spent)
}

/** Returns how much can still be deposited today with this payment method. */
export function maxDepositToday(
  account: PaymentAccount | undefined,
  restraints: Restraints,
  limit?: DepositLimit,
): number {
  return Math.min(railRemaining(limit, railOf(account)), ownLimitLeft(restraints))
}

/** Returns the message to show if the player has paused the payment method. */
export function pauseProblem(restraints: Restraints): string | undefined {
  if (!isPaused(restraints)) return undefined
  return `You paused this account${formatUntil(restraints.pause?.end_datetime)}.`
}

/** Returns the message to show if the amount exceeds the player's own spending limit. */
export function ownLimitProblem(amount: number, restraints: Restraints): string | undefined {
  const left = ownLimitLeft(restraints)
  if (amount <= left) return undefined
  const { limit, now } = restraints
  const end = hasPassed(limit?.reset_datetime, now) ? undefined : limit?.reset_datetime
  return `Your spending limit leaves ${formatCurrency(left)}${formatUntil(end)}.`
}

/**
 * Returns why the amount can't be deposited with this payment method. The service would refuse it too, but
 * only after the player has typed in the security code and agreed.
 */
export function depositProblem(
  amount: number,
  account: PaymentAccount,
  restraints: Restraints,
  limit?: DepositLimit,
): string | undefined {
  const rail = railOf(account)
  const today = limit ? railRemaining(limit, rail) : Number.POSITIVE_INFINITY
  const problem = pauseProblem(restraints)
  if (problem || ownLimitLeft(restraints) < today) {
    return problem ?? ownLimitProblem(amount, restraints)
  }
  if (amount <= today) return undefined
  return `${RAIL_NAMES[rail]} deposits are limited to ${formatCurrency(railCap(limit, rail))} a day. ${formatCurrency(today)} left.`
}

const RAIL_NAMES: Record<PaymentRail, string> = {
  ach: 'Bank',
  card: 'Card',
  crypto: 'Crypto',
  paypal: 'PayPal',
}

function formatUntil(end: string | undefined): string {
  const moment = formatLocalDate(end, 'dayTime')
  return moment && ` until ${moment}`
}
