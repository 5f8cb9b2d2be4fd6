import { purseOf, Refusal, type World } from '@quorvex/service/world'
import { dollars } from './money'
import type { Method, Rail, Transfer, Wallet } from './state'

export const DAY_MS = 24 * 60 * 60_000

/** How long deposits take to clear. Until then the bank can still reverse them. */
export const HOLD_DAYS = 5

const MIN_DEPOSIT = 25_00
const MIN_WITHDRAWAL = 1_00
const MAX_WITHDRAWN_PER_DAY = 2_500_00
const MAX_WITHDRAWALS_PER_WEEK = 3

/** The most that can be deposited in a day. PayPal deposits count towards the limit for cards. */
const MAX_DEPOSITED_PER_DAY = { ach: 5_000_00, card: 2_000_00, crypto: 10_000_00 }
type DailyLimit = keyof typeof MAX_DEPOSITED_PER_DAY

const DAILY_LIMIT_NAMES = { ach: 'Bank', card: 'Card', crypto: 'Crypto' }

/** As fractions of the amount. */
export const FEES: Record<Rail, number> = { ach: 0, card: 0.045, paypal: 0.035, crypto: 0 }

/** Returns how much was credited from deposits that haven't cleared yet. It can't be withdrawn. */
function unclearedCredit({ transfers }: Wallet): number {
  return transfers
    .filter(({ kind, status }) => kind === 'deposit' && status === 'pending')
    .reduce((total, { instant }) => total + instant, 0)
}

export function instantCreditLeft(wallet: Wallet): number {
  return Math.max(0, wallet.instantLimit - unclearedCredit(wallet))
}

function withdrawable(world: World, wallet: Wallet): number {
  const cash = world.ledger.balance(purseOf(wallet.player_id, 'cash'))
  return Math.max(0, cash - unclearedCredit(wallet))
}

export function depositLimitRecord(world: World, wallet: Wallet) {
  const clearing = unclearedCredit(wallet)
  return {
    ach_daily_limit: MAX_DEPOSITED_PER_DAY.ach / 100,
    card_daily_limit: MAX_DEPOSITED_PER_DAY.card / 100,
    crypto_daily_limit: MAX_DEPOSITED_PER_DAY.crypto / 100,
    last_days_ach_deposits: depositedToday(world, wallet, 'ach') / 100,
    last_days_card_deposits: depositedToday(world, wallet, 'card') / 100,
    last_days_crypto_deposits: depositedToday(world, wallet, 'crypto') / 100,
    instant_limit: wallet.instantLimit / 100,
    instant_deposits: clearing / 100,
    instant_available: (wallet.instantLimit - clearing) / 100,
    hold_days: HOLD_DAYS,
    ach_fee: FEES.ach,
    card_fee: FEES.card,
    paypal_fee: FEES.paypal,
    crypto_fee: FEES.crypto,
  }
}

export function withdrawLimitRecord(world: World, wallet: Wallet) {
  return {
    ach_daily_limit: MAX_WITHDRAWN_PER_DAY / 100,
    last_days_ach_withdraws: withdrawnToday(world, wallet) / 100,
    // Money can only be withdrawn to bank accounts.
    card_daily_limit: 0,
    last_days_card_withdraws: 0,
    withdraws_per_week: MAX_WITHDRAWALS_PER_WEEK,
    week_withdraw_count: withdrawalsThisWeek(world, wallet),
  }
}

/**
 * Refuses deposits over the player's limits. Called again when the player approves the deposit on a
 * provider's page, because there may have been other deposits in between.
 */
export function checkDeposit(world: World, wallet: Wallet, method: Method, amount: number) {
  if (amount < MIN_DEPOSIT) {
    throw new Refusal(422, `A deposit brings in ${dollars(MIN_DEPOSIT)} or more.`)
  }
  const budget = dailyLimitOf(method.account_type)
  const left = Math.max(0, MAX_DEPOSITED_PER_DAY[budget] - depositedToday(world, wallet, budget))
  if (amount > left) {
    const most = dollars(MAX_DEPOSITED_PER_DAY[budget])
    throw new Refusal(
      422,
      `${DAILY_LIMIT_NAMES[budget]} payments may bring in ${most} a day, and ${dollars(left)} of it is left.`,
    )
  }
  const { limit } = method
  if (!limit) return
  const spendable = Math.max(0, limit.maxCents - spentOf(world, wallet, method))
  if (amount > spendable) {
    throw new Refusal(
      422,
      `Your spending limit on ${method.account_label} leaves ${dollars(spendable)} for now.`,
    )
  }
}

export function checkWithdrawal(world: World, wallet: Wallet, amount: number, fee: number) {
  if (amount < MIN_WITHDRAWAL) {
    throw new Refusal(422, `A withdrawal takes out ${dollars(MIN_WITHDRAWAL)} or more.`)
  }
  if (withdrawalsThisWeek(world, wallet) >= MAX_WITHDRAWALS_PER_WEEK) {
    throw new Refusal(422, 'You’ve reached this week’s limit of withdrawals.')
  }
  const left = Math.max(0, MAX_WITHDRAWN_PER_DAY - withdrawnToday(world, wallet))
  if (amount > left) {
    const most = dollars(MAX_WITHDRAWN_PER_DAY)
    throw new Refusal(
      422,
      `No more than ${most} may go out in a day, and ${dollars(left)} of it is left.`,
    )
  }
  const available = withdrawable(world, wallet)
  if (amount + fee > available) {
    throw new Refusal(422, `No more than ${dollars(available)} has cleared.`)
  }
}

/** Returns how much was deposited with this method in the current period of its spending limit. */
export function spentOf(world: World, { transfers }: Wallet, method: Method): number {
  const since = periodOf(world, method)?.from ?? 0
  return sumOf(
    transfers.filter(one => one.method === method && countsTowardsLimits(one, 'deposit', since)),
  )
}

/** Returns the current period of the method's spending limit. */
export function periodOf(world: World, { limit }: Method) {
  if (!limit) return undefined
  const length = limit.days * DAY_MS
  const passed = Math.floor((world.clock.now() - limit.beganAt) / length)
  return { from: limit.beganAt + passed * length, until: limit.beganAt + (passed + 1) * length }
}

function dailyLimitOf(rail: Rail): DailyLimit {
  return rail === 'paypal' ? 'card' : rail
}

function depositedToday(world: World, wallet: Wallet, budget: DailyLimit): number {
  const since = Math.max(wallet.dayLimitsFrom, world.clock.now() - DAY_MS)
  return sumOf(
    wallet.transfers.filter(
      one =>
        countsTowardsLimits(one, 'deposit', since) &&
        dailyLimitOf(one.method.account_type) === budget,
    ),
  )
}

function withdrawnToday(world: World, wallet: Wallet): number {
  const since = Math.max(wallet.dayLimitsFrom, world.clock.now() - DAY_MS)
  return sumOf(wallet.transfers.filter(one => countsTowardsLimits(one, 'withdrawal', since)))
}

function withdrawalsThisWeek(world: World, wallet: Wallet): number {
  const since = Math.max(wallet.weekLimitsFrom, world.clock.now() - 7 * DAY_MS)
  return wallet.transfers.filter(one => countsTowardsLimits(one, 'withdrawal', since)).length
}

/**
 * Whether a transfer counts towards the limits. While a transfer waits for the player's
 * approval, a withdrawal counts, because its money is already set aside. A deposit
 * doesn't, because no money has moved yet.
 */
function countsTowardsLimits(
  { kind, status, created }: Transfer,
  wanted: Transfer['kind'],
  since: number,
) {
  if (kind !== wanted || created <= since) return false
  if (status === 'redirect') return kind === 'withdrawal'
  return status === 'pending' || status === 'settled'
}

function sumOf(transfers: Transfer[]): number {
  return transfers.reduce((total, { amount }) => total + amount, 0)
}
