import type { World } from '@quorvex/service/world'

/**
 * The house's account, and the beginning of its traders' names, such as "house:maker". The house never runs
 * out of money: `fundHouse` adds more whenever its account is too low.
 */
const HOUSE = 'house'

/** Cents added at a time. A large amount, so that the ledger doesn't fill up with small movements. */
const REFILL_CENTS = 10_000_000_00

export function isHouse(owner: string): boolean {
  return owner.startsWith(HOUSE)
}

export function fundHouse(world: World, cents: number) {
  if (world.ledger.balance(HOUSE) >= cents) return
  world.ledger.move(
    'outside',
    HOUSE,
    Math.max(cents, REFILL_CENTS),
    'Money for the house to trade with',
  )
}
