import { playerById, realMoneyProblem } from '@quorvex/service/players'
import {
  type Account,
  INSUFFICIENT_FUNDS,
  ownerOf,
  type Purse,
  purseOf,
  Refusal,
  type World,
} from '@quorvex/service/world'
import type { Engagement, Entry, Payment, RankedEntry } from './engagement'

/** Smaller pots have no fee, and neither do contests for play money. */
const MIN_POT_WITH_FEE = 50_00
const FEE_RATE = 0.05

const POT_PREFIX = 'held:contest:'

export function potAccount({ engagement_key }: Engagement): Account {
  return `${POT_PREFIX}${engagement_key}`
}

/** Cash that a player paid into a contest or got from it, as listed in the wallet's history. */
export type ContestPayment = { what: string; cents: number; at: number }

/** Returns a player's payments to and from contests, oldest first. */
export function contestPaymentsOf(world: World, player_id: string): ContestPayment[] {
  const cash = purseOf(player_id, 'cash')
  const payments: ContestPayment[] = []
  for (const { from, to, cents, reason, at } of world.ledger.movementsOf(cash)) {
    // Players pay each other only when they resell squares.
    const isResale = ownerOf(from) !== undefined && ownerOf(to) !== undefined
    if (!isResale && !isPot(from) && !isPot(to)) continue
    const what = isResale ? reason.replace('resold', to === cash ? 'sold' : 'bought') : reason
    const last = payments.at(-1)
    // Squares bought together are paid for one by one. The history shows them as one payment.
    if (last?.what === what && at - last.at < SAME_PURCHASE_MS) last.cents += cents
    else payments.push({ what, cents, at })
  }
  return payments
}

const SAME_PURCHASE_MS = 100

function isPot(account: Account): boolean {
  return account.startsWith(POT_PREFIX)
}

export function potOf(world: World, engagement: Engagement): number {
  return potMoney(world, engagement).pot
}

/** Returns the pot, the fee and what players get: as it was paid, or as it would be now. */
export function potMoney(world: World, engagement: Engagement) {
  const { settled, kind } = engagement
  if (settled) return settled
  const pot = kind.pot?.(world, engagement) ?? world.ledger.balance(potAccount(engagement))
  const fee = feeOf(engagement, pot)
  return { pot, fee, paid: pot - fee }
}

/**
 * Returns which of the player's balances pays in this contest. `promo` is the player's choice,
 * which contests for play money ignore.
 */
export function purseFor({ market_type }: Engagement, promo: boolean): Purse {
  if (market_type === 'FREE') return 'practice'
  return promo ? 'promo' : 'cash'
}

/** Refuses players who can't pay or may not play for real money. Call this before changing anything. */
export function requireFunds(world: World, player_id: string, purse: Purse, cents: number) {
  if (cents === 0) return
  const problem = purse === 'cash' && realMoneyProblem(world, playerById(world, player_id))
  if (problem) throw new Refusal(409, problem)
  if (world.ledger.balance(purseOf(player_id, purse)) < cents) {
    throw new Refusal(409, INSUFFICIENT_FUNDS[purse])
  }
}

/** Moves a player's money into the pot. Returns the payment for `refund`, or an empty array if it was free. */
export function pay(
  world: World,
  engagement: Engagement,
  entry: Entry,
  { purse, cents }: { purse: Purse; cents: number },
): Payment[] {
  if (cents === 0) return []
  requireFunds(world, entry.player_id, purse, cents)
  const why = `Paid into ${engagement.title}`
  world.ledger.move(purseOf(entry.player_id, purse), potAccount(engagement), cents, why)
  const payment = { purse, cents }
  entry.payments.push(payment)
  return [payment]
}

/** Returns a player's payments from the pot to the balances that they came from. By default all of them. */
export function refund(
  world: World,
  engagement: Engagement,
  entry: Entry,
  payments = entry.payments,
) {
  entry.payments = entry.payments.filter(payment => !payments.includes(payment))
  for (const { purse, cents } of payments) {
    const why = `Returned from ${engagement.title}`
    world.ledger.move(potAccount(engagement), purseOf(entry.player_id, purse), cents, why)
  }
}

/**
 * Returns the player's latest payments that add up to `cents`. If the oldest of them
 * is too large, it is split in two.
 */
export function latestPayments(entry: Entry, cents: number): Payment[] {
  const last: Payment[] = []
  let left = cents
  while (left > 0) {
    const payment = entry.payments.pop()
    if (!payment) throw new Error(`${cents} cents were never paid by ${entry.player_id}`)
    const part = Math.min(left, payment.cents)
    if (part < payment.cents) entry.payments.push({ ...payment, cents: payment.cents - part })
    last.unshift({ ...payment, cents: part })
    left -= part
  }
  entry.payments.push(...last)
  return last
}

export function totalPaid({ payments }: Pick<Entry, 'payments'>): number {
  return payments.reduce((sum, { cents }) => sum + cents, 0)
}

function feeOf({ market_type }: Engagement, pot: number): number {
  if (market_type === 'FREE' || pot < MIN_POT_WITH_FEE) return 0
  return Math.round(pot * FEE_RATE)
}

export function takeFee(world: World, engagement: Engagement, cents: number) {
  world.ledger.move(potAccount(engagement), 'house', cents, `Fee: ${engagement.title}`)
}

/** Returns amounts in dollars, for the app. */
export function feePreview(world: World, engagement: Engagement) {
  const { pot, fee, paid } = potMoney(world, engagement)
  return {
    pot: pot / 100,
    fee: fee / 100,
    // Calculated from the actual fee, because sometimes only part of the pot was charged. Rounded to
    // 0.1%, because fees are whole cents.
    fee_pct: pot > 0 ? Math.round((fee / pot) * 1_000) / 1_000 : 0,
    payout: paid / 100,
    free: engagement.market_type === 'FREE',
  }
}

export function award(
  world: World,
  engagement: Engagement,
  { entry_id, player_id }: RankedEntry,
  cents: number,
) {
  // Winnings are always cash, even if the entry was paid for with promotional funds.
  const purse = engagement.market_type === 'FREE' ? 'practice' : 'cash'
  const why = `Won: ${engagement.title}`
  world.ledger.move(potAccount(engagement), purseOf(player_id, purse), cents, why)
  engagement.winnings.set(entry_id, (engagement.winnings.get(entry_id) ?? 0) + cents)
}

export function totalWinnings({ winnings }: Engagement, contenders: RankedEntry[]): number {
  return contenders.reduce((sum, { entry_id }) => sum + (winnings.get(entry_id) ?? 0), 0)
}
