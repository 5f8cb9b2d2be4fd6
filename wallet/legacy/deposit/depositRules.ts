/*
 * Holds the rules of the deposit form: the range it displays, the reasons that block a deposit,
 * and the order that results. The range and the blocking check share one calculation of the daily
 * maximum, so the displayed maximum is the one that is enforced.
 */
import type {
  CatalogItem,
  DepositLimit,
  ItemOrder,
  PaymentAccount,
  WalletSettings,
} from '@quorvex/api'
import { formatCurrency, methodOf, permissionFor } from '@quorvex/wallet/core'
import {
  buildDepositOrder,
  isPaused,
  MIN_DEPOSIT,
  ownLimitProblem,
  type Restraints,
  railOf,
  railRemaining,
} from '@quorvex/wallet/money'

/** Returns how much can still be deposited today with this account. */
function maxDepositToday(limits?: DepositLimit, account?: PaymentAccount): number {
  return limits && account ? railRemaining(limits, railOf(account)) : 0
}

export function formatRange(limits?: DepositLimit, account?: PaymentAccount): string {
  // Shows a dash while the limits or the account are missing, because the 0 from maxDepositToday
  // would read as a used-up limit.
  const max = limits && account ? formatCurrency(maxDepositToday(limits, account)) : '—'
  return `Minimum ${formatCurrency(MIN_DEPOSIT)} / Maximum ${max}`
}

type DepositState = {
  account?: PaymentAccount
  settings?: WalletSettings
  limits?: DepositLimit
  restraints?: Restraints
  amount: number
}

/** Returns a message for everything that prevents the deposit. */
export function blockersOf({
  account,
  settings,
  limits,
  restraints,
  amount,
}: DepositState): string[] {
  // These three return alone, as the checks below need all three values.
  if (!account) return ['Please select an account']
  if (!settings) return ['Loading settings...']
  if (!limits) return ['Loading deposit limits...']
  const permission = permissionFor(account)
  // Either undefined or falsy without a problem, in which case the spread below adds no entry.
  const ownLimit = restraints && ownLimitProblem(amount, restraints)
  // Maps each message to whether it applies. Without a permission the text would contain
  // "undefined", but its condition is then false and it is filtered out.
  const blockers = {
    'Your account is not set up for deposits': settings.status !== 'active',
    [`Amount must be greater than $${MIN_DEPOSIT}`]: amount < MIN_DEPOSIT,
    'This amount exceeds your daily limit': amount > maxDepositToday(limits, account),
    [`Your account does not currently allow ${permission?.name} deposits`]:
      permission !== undefined && !settings[permission.setting],
    'This account is not eligible for deposits': methodOf(account)?.isBalance !== false,
    'This account is currently snoozing and cannot be used to deposit':
      restraints !== undefined && isPaused(restraints),
    ...(ownLimit && { [ownLimit]: true }),
  }
  // String keys keep their insertion order, so the messages appear in the order written above.
  return Object.keys(blockers).filter(text => blockers[text as keyof typeof blockers])
}

/**
 * Creates the order for a deposit. Its total excludes the fee: the checkout adds it, because the player can
 * still choose another account there.
 */
export function createDepositOrder(
  item: CatalogItem,
  account: PaymentAccount,
  amount: number,
): ItemOrder {
  // The total has to follow the spread to replace one set by buildDepositOrder.
  return { ...buildDepositOrder(item, account, amount), total_amount: amount }
}
