import type { AccountLimit, AccountSnooze, DepositLimit, PaymentAccount } from '@quorvex/api'
import { hasPassed, localDate } from '@quorvex/frame/dates'
import { formatCurrency, type PaymentRail } from '@quorvex/wallet/core'
import { remaining } from './amounts'
import { railCap, railOf, railRemaining } from './walletMoney'

/** What the player forbids one payment method. What hasn't been read holds nothing back: the service decides then. */
export type Restraints = { pause?: AccountSnooze | null; limit?: AccountLimit | null; now: number }

export function isPaused({ pause, now }: Restraints): boolean {
  return pause?.status === 'active' && !hasPassed(pause.end_datetime, now)
}

/** What the player's own limit leaves; endless without one. */
export function ownLimitLeft({ limit, now }: Restraints): number {
  if (limit?.status !== 'active') return Number.POSITIVE_INFINITY
  // Another period has begun since it was read.
  const spent = hasPassed(limit.reset_datetime, now) ? 0 : limit.current_amount
  return remaining(limit.limit_amount, spent)
}

/** How much this method can bring in today. */
export function depositRoom(
  account: PaymentAccount | undefined,
  restraints: Restraints,
  limit?: DepositLimit,
): number {
  return Math.min(railRemaining(limit, railOf(account)), ownLimitLeft(restraints))
}

/** Why the method takes part in nothing for now. */
export function pauseProblem(restraints: Restraints): string | undefined {
  if (!isPaused(restraints)) return undefined
  return `You paused this account${until(restraints.pause?.end_datetime)}.`
}

/** Why the player's own limit keeps so much from being paid with the method. */
export function ownLimitProblem(amount: number, restraints: Restraints): string | undefined {
  const left = ownLimitLeft(restraints)
  if (amount <= left) return undefined
  const { limit, now } = restraints
  const end = hasPassed(limit?.reset_datetime, now) ? undefined : limit?.reset_datetime
  return `Your spending limit leaves ${formatCurrency(left)}${until(end)}.`
}

/** Why the method can't bring in so much now: told before the player gives a code and consents. */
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

function until(end: string | undefined): string {
  const moment = localDate(end, 'dayTime')
  return moment && ` until ${moment}`
}
