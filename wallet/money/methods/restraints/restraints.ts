import type { AccountLimit, AccountSnooze, PaymentAccount } from '@quorvex/api'
import { hasPassed } from '@quorvex/frame/dates'
import { formatDate } from '@quorvex/ui'
import { hasExpired } from '@quorvex/wallet/core'
import { readNumber, remaining } from '../../rules/amounts'

/** Why a payment method can't be used now. */
export type Hindrance = {
  /** Beside its name. */
  mark: string
  /** Where it was chosen all the same. */
  problem: string
}

export function hindranceOf(
  account: PaymentAccount,
  pause: AccountSnooze | null | undefined,
  now: number,
): Hindrance | undefined {
  if (hasExpired(account, new Date(now))) {
    return { mark: 'Expired', problem: 'This card has expired. Choose another payment method.' }
  }
  if (pause?.status !== 'active' || hasPassed(pause.end_datetime, now)) return undefined
  const until = pause.end_datetime ? ` until ${formatDate(pause.end_datetime, 'date')}` : ''
  return {
    mark: `Paused${until}`,
    problem: `You paused this payment method${until}. Choose another one.`,
  }
}

/** What the player's own limit still lets a payment method pay; endless without one. */
export function spendableOf(limit: AccountLimit | null | undefined, now: number): number {
  if (limit?.status !== 'active') return Number.POSITIVE_INFINITY
  return remaining(limit.limit_amount, spentOf(limit, now))
}

/** With the end of a period the limit begins anew, whenever the record was read. */
export function spentOf({ current_amount, reset_datetime }: AccountLimit, now: number): number {
  return hasPassed(reset_datetime, now) ? 0 : readNumber(current_amount)
}
