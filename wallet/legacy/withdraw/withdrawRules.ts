/*
 * Holds the rules of a withdrawal as plain functions without React, so the form and the tests can
 * call them directly. One group picks the accounts that may receive money. The next derives the
 * limits from balance, deposits and past withdrawals, and blockersOf compares an amount with them.
 * The last step splits the fee from the typed total and builds the order.
 */
import type {
  CatalogItem,
  DepositLimit,
  ItemOrder,
  PaymentAccount,
  PlayerBalance,
  WalletSettings,
  WithdrawLimit,
} from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import { isLinkedBank, sortByDefault } from '@quorvex/wallet/core'
import {
  buildWithdrawOrder,
  isPaused,
  MIN_WITHDRAWAL,
  type Restraints,
  walletMoney,
  withdrawAllowance,
} from '@quorvex/wallet/money'

/**
 * Includes "verify", so that the form can list such an account and lead the player to its
 * verification.
 */
const USABLE = ['active', 'redirect', 'verify']

/** Whether the account is a linked bank that accepts instant transfers. */
export function canDoInstant(account: PaymentAccount): boolean {
  // The strict comparison treats a missing ach_detail or flag as not allowed.
  return isLinkedBank(account) && account.ach_detail?.instant_allowed === true
}

export function getEligibleWithdrawAccounts(accounts: PaymentAccount[]): PaymentAccount[] {
  return sortByDefault(
    accounts.filter(
      account =>
        USABLE.includes(account.status) && !account.ibt_placeholder && canDoInstant(account),
    ),
  )
}

/**
 * The fields are optional because they may still be loading. blockersOf reports a missing account,
 * settings or limits before it calculates.
 */
type WithdrawalState = {
  account?: PaymentAccount
  settings?: WalletSettings
  balance?: PlayerBalance
  depositLimit?: DepositLimit
  limits?: WithdrawLimit
  restraints?: Restraints
}

/** Returns how much can be withdrawn, with every limit on which that depends. */
export function withdrawalLimits({ account, balance, depositLimit, limits }: WithdrawalState) {
  const money = walletMoney(balance, depositLimit)
  const { dailyRemaining, weeklyRemaining } = withdrawAllowance(money, limits)
  // Without an account nothing can be withdrawn today, so most becomes 0 as well.
  const daily = account ? dailyRemaining : 0
  return {
    balance: money.availableToTrade,
    clearing: money.clearing,
    withdrawable: money.withdrawable,
    daily,
    weekly: weeklyRemaining,
    most: Math.min(money.withdrawable, daily),
  }
}

/** Returns a message for everything that prevents the withdrawal. */
export function blockersOf(state: WithdrawalState, amount: number): string[] {
  const { account, settings, limits, restraints } = state
  // Each of these returns alone, since the checks below would be meaningless without the data.
  if (!account) return ['Please select an account']
  if (!settings) return ['Loading settings...']
  if (!limits) return ['Loading withdrawal limits...']
  const { withdrawable, daily, weekly } = withdrawalLimits(state)
  // The messages are the keys, so they are unique and appear in this order. The weekly figure is a
  // number of withdrawals, not dollars.
  const blockers = {
    'Your account is not set up for withdrawals': settings.status !== 'active',
    'Minimum withdrawal is $1.00': amount < MIN_WITHDRAWAL,
    'Amount exceeds your withdrawable balance': amount > withdrawable,
    'Amount exceeds your daily withdrawal limit': amount > daily,
    'You have reached your weekly withdrawal limit': weekly === 0,
    'This account is currently snoozing and cannot be used to withdraw':
      restraints !== undefined && isPaused(restraints),
  }
  return Object.keys(blockers).filter(text => blockers[text as keyof typeof blockers])
}

/** Creates the order for a withdrawal. The typed amount includes the fee: the balance loses no more. */
export function createWithdrawalOrder(
  item: CatalogItem,
  account: PaymentAccount,
  total: number,
): ItemOrder {
  // A total of 50 with a fee of 0.25 gives a net amount of 40, and the fee takes the other 10. A
  // negative fee counts as 0, otherwise the net amount would exceed the total.
  const net = roundToCents(total / (1 + Math.max(0, item.processing_fee ?? 0)))
  const order = buildWithdrawOrder(item, account, net)
  // Without lines there would be a total but nothing to carry the net amount. The form catches
  // this error and shows a message.
  if (order.items.length === 0) throw new Error('This withdrawal could not be prepared')
  return {
    ...order,
    total_amount: total,
    items: order.items.map(line => ({ ...line, amount: net })),
  }
}
