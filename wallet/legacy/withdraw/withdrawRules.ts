import type {
  AccountSnooze,
  CatalogItem,
  DepositLimit,
  ItemOrder,
  PaymentAccount,
  PlayerBalance,
  WalletSettings,
  WithdrawLimit,
} from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { sortByDefault } from '@quorvex/wallet/core'
import { buildWithdrawOrder, readNumber, walletMoney } from '@quorvex/wallet/money'

const USABLE = ['active', 'redirect', 'verify']
const LEAST_WITHDRAWAL = 1

/** Linked banks that take a transfer at once. */
export function canDoInstant({ account_type, ach_detail }: PaymentAccount): boolean {
  return (
    account_type === 'ach' && ach_detail?.ach_type === 'ibf' && ach_detail.instant_allowed === true
  )
}

export function getEligibleWithdrawAccounts(accounts: PaymentAccount[]): PaymentAccount[] {
  return sortByDefault(
    accounts.filter(
      account =>
        USABLE.includes(account.status) && !account.ibt_placeholder && canDoInstant(account),
    ),
  )
}

export function getWithdrawAvailable(limits: WithdrawLimit, { account_type }: PaymentAccount) {
  return account_type === 'ach'
    ? readNumber(limits.ach_daily_limit) - readNumber(limits.last_days_ach_withdraws)
    : readNumber(limits.card_daily_limit) - readNumber(limits.last_days_card_withdraws)
}

type Facts = {
  account?: PaymentAccount
  settings?: WalletSettings
  balance?: PlayerBalance
  depositLimit?: DepositLimit
  limits?: WithdrawLimit
  snooze?: AccountSnooze
}

/** What can be taken out, by everything that bounds it. */
export function withdrawRoom({ account, balance, depositLimit, limits }: Facts) {
  const { withdrawable, clearing } = walletMoney(balance, depositLimit)
  const daily = limits && account ? Math.max(0, getWithdrawAvailable(limits, account)) : 0
  const weekly = limits
    ? Math.max(0, readNumber(limits.withdraws_per_week) - readNumber(limits.week_withdraw_count))
    : 0
  return {
    balance: readNumber(balance?.balance),
    clearing,
    withdrawable,
    daily,
    weekly,
    most: Math.min(withdrawable, daily),
  }
}

/** Whatever keeps the withdrawal from being reviewed. */
export function blockersOf(facts: Facts, amount: number): string[] {
  const { account, settings, limits, snooze } = facts
  if (!account) return ['Please select an account']
  if (!settings) return ['Loading settings...']
  if (!limits) return ['Loading withdrawal limits...']
  const { withdrawable, daily, weekly } = withdrawRoom(facts)
  const blockers = {
    'Your account is not set up for withdrawals': settings.status !== 'active',
    'Minimum withdrawal is $1.00': amount < LEAST_WITHDRAWAL,
    'Amount exceeds your withdrawable balance': amount > withdrawable,
    'Amount exceeds your daily withdrawal limit': amount > daily,
    'You have reached your weekly withdrawal limit': weekly === 0,
    'This account is currently snoozing and cannot be used to withdraw':
      snooze?.status === 'active',
  }
  return Object.keys(blockers).filter(text => blockers[text as keyof typeof blockers])
}

/** The fee is inside what was typed: the balance gives up that much and no more. */
export function preparedWithdrawal(
  item: CatalogItem,
  account: PaymentAccount,
  total: number,
): ItemOrder {
  const net = toCents(total / (1 + Math.max(0, readNumber(item.processing_fee))))
  const order = buildWithdrawOrder(item, account, net)
  if (order.items.length === 0) throw new Error('This withdrawal could not be prepared')
  return {
    ...order,
    total_amount: total,
    items: order.items.map(line => ({ ...line, amount: net })),
  }
}
