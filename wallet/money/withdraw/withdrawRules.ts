import type { CatalogItem, PaymentAccount, WithdrawLimit } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import { formatCurrency, isLinkedBank } from '@quorvex/wallet/core'
import { paymentMethods } from '../rules/accounts'
import { MIN_WITHDRAWAL, remaining } from '../rules/amounts'
import { calculateFee, calculateTotal, getEffectiveFeeRate } from '../rules/orderFees'
import { pauseProblem, type Restraints } from '../rules/restraints'
import { type WalletMoney, type WithdrawAllowance, withdrawAllowance } from '../rules/walletMoney'

/** Separates the accounts that can receive withdrawals from those that can only be used for deposits. */
export function groupAccounts(accounts: PaymentAccount[]) {
  const methods = paymentMethods(accounts)
  return {
    receiving: methods.filter(isReceiving),
    depositOnly: methods.filter(account => !isReceiving(account)),
  }
}

function isReceiving(account: PaymentAccount): boolean {
  return account.status === 'active' && isLinkedBank(account)
}

export type WithdrawPlan = {
  amount: number
  feeRate: number
  fee: number
  /** What is taken from the balance: the amount and its fee. */
  total: number
  /** The largest amount that can be withdrawn, without its fee. */
  max: number
  allowance: WithdrawAllowance
  canSend: boolean
  /** Why the withdrawal isn't possible. */
  problem?: string
}

/** Returns what the form shows for the typed amount. */
export function planWithdrawal(
  typed: string,
  money: WalletMoney,
  limit: WithdrawLimit,
  restraints: Restraints,
  account?: PaymentAccount,
  item?: CatalogItem,
): WithdrawPlan {
  const amount = parseAmount(typed) || 0
  const feeRate = account ? getEffectiveFeeRate(item ?? NO_ITEM, account) : 0
  const fee = calculateFee(amount, feeRate)
  const allowance = withdrawAllowance(money, limit)
  const max = Math.min(allowance.max, remaining(money.withdrawable / (1 + feeRate), 0))
  const paused = pauseProblem(restraints)
  return {
    amount,
    feeRate,
    fee,
    total: calculateTotal(amount, fee),
    max,
    allowance,
    canSend: account !== undefined && !paused && amount >= MIN_WITHDRAWAL && amount <= max,
    problem: paused ?? problemOf(typed, amount, allowance, limit),
  }
}

/** Used until the catalogue item is loaded. Only the account's own fee rate is known then. */
const NO_ITEM: CatalogItem = { item_id: '', identifier: 'instant_withdraw' }

function problemOf(
  typed: string,
  amount: number,
  { dailyRemaining }: WithdrawAllowance,
  { ach_daily_limit }: WithdrawLimit,
): string | undefined {
  if (typed.trim() === '') return undefined
  if (amount < MIN_WITHDRAWAL) return `Minimum withdrawal is $${MIN_WITHDRAWAL}.`
  if (amount > dailyRemaining) {
    const limit = formatCurrency(ach_daily_limit ?? 0)
    return `Daily withdrawal limit is ${limit}. ${formatCurrency(dailyRemaining)} left.`
  }
}

type SuggestedAmount = { label: string; amount: number }

export function suggestWithdrawals(max: number): SuggestedAmount[] {
  const round = [50, 100]
    .filter(amount => amount <= max)
    .map(amount => ({ label: `$${amount}`, amount }))
  return max > 0 ? [...round, { label: `All · ${formatCurrency(max)}`, amount: max }] : round
}
