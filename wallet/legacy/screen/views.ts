import type { ItemOrder, PaymentAccount } from '@quorvex/api'

/** The pages of the accounts tab, with the parameters of each. */
type AccountView =
  | { kind: 'list' | 'add-card' | 'link-ibt' | 'deposit' | 'withdraw' }
  | { kind: 'add-selector'; restrictTo?: string[] }
  | { kind: 'detail'; account: PaymentAccount }
  | SharedView
  | { kind: 'checkout'; order: ItemOrder; accountId?: string; origin: 'deposit' | 'withdraw' }

/** Pages that the current wallet has as well. */
export type SharedView = {
  kind: 'verify-ach' | 'set-limit' | 'set-snooze'
  account: PaymentAccount
}

export type Go = (view: AccountView) => void

export type WalletStart = {
  /** "deposit", "add-account" or "checkout". Anything else opens the list of payment methods. */
  initialView?: string
  initialCheckoutOrder?: ItemOrder
  initialCheckoutAccountId?: string
}

export function firstView(start: WalletStart): AccountView {
  const { initialView, initialCheckoutOrder: order, initialCheckoutAccountId: accountId } = start
  if (initialView === 'checkout' && order) {
    return { kind: 'checkout', order, accountId, origin: 'deposit' }
  }
  if (initialView === 'deposit') return { kind: 'deposit' }
  return { kind: initialView === 'add-account' ? 'add-selector' : 'list' }
}
