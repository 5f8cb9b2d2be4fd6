import { Refusal } from './refusal'

/** Every player has one balance of each kind: real money, promotional funds and play money. */
export type Purse = 'cash' | 'promo' | 'practice'

/**
 * Deposits come from `outside` and withdrawals go there, so its balance is negative. All other balances are
 * at least 0.
 */
export type Account = 'outside' | 'house' | `player:${string}:${Purse}` | `held:${string}`

type Movement = { from: Account; to: Account; cents: number; reason: string; at: number }

/** The error message when a player's balance is too low. */
export const INSUFFICIENT_FUNDS: Record<Purse, string> = {
  cash: 'You don’t have enough cash for that.',
  promo: 'You don’t have enough promo bucks for that.',
  practice: 'You don’t have enough Zelto Coins for that.',
}

export function purseOf(playerId: string, purse: Purse): Account {
  return `player:${playerId}:${purse}`
}

/** Returns the player who owns the account, or undefined for the house, `outside` and held money. */
export function ownerOf(account: Account): string | undefined {
  return account.startsWith('player:') ? account.split(':')[1] : undefined
}

/**
 * Holds all money of the service, in whole cents. Every movement takes from one account what it gives to
 * another, so the sum of all accounts is always zero.
 */
export class Ledger {
  private balances = new Map<Account, number>()
  readonly movements: Movement[] = []
  private byAccount = new Map<Account, Movement[]>()

  /** `onChange` is called for every account whose balance has changed. */
  constructor(
    private now: () => number,
    private onChange: (account: Account) => void = () => {},
  ) {}

  balance(account: Account): number {
    return this.balances.get(account) ?? 0
  }

  /** Returns all movements into and out of an account, oldest first. */
  movementsOf(account: Account): readonly Movement[] {
    return this.byAccount.get(account) ?? []
  }

  move(from: Account, to: Account, cents: number, reason: string) {
    if (!Number.isSafeInteger(cents) || cents < 0) {
      throw new Error(`Not an amount of money: ${cents}`)
    }
    if (cents === 0) return
    if (from !== 'outside' && this.balance(from) < cents) {
      throw new Refusal(422, 'Insufficient funds')
    }
    this.balances.set(from, this.balance(from) - cents)
    this.balances.set(to, this.balance(to) + cents)
    const movement = { from, to, cents, reason, at: this.now() }
    this.movements.push(movement)
    for (const account of [from, to]) {
      const known = this.byAccount.get(account)
      if (known) known.push(movement)
      else this.byAccount.set(account, [movement])
      this.onChange(account)
    }
  }

  audit() {
    const balances = [...this.balances]
    const total = balances.reduce((sum, [, cents]) => sum + cents, 0)
    const overdrawn = balances.filter(([account, cents]) => account !== 'outside' && cents < 0)
    return {
      balanced: total === 0 && overdrawn.length === 0,
      accounts: balances.length,
      total_cents: total,
    }
  }
}
