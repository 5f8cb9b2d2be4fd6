import type { World } from '@quorvex/service/world'

/**
 * The house trades under names that begin with "house". Its money never runs out: whenever an
 * account is short, more comes in from outside.
 */
const HOUSE = 'house'

/** Brought in at once, in cents, so that the ledger doesn't fill with small movements. */
const REFILL = 10_000_000_00

export function isHouse(owner: string): boolean {
  return owner.startsWith(HOUSE)
}

export function fundHouse(world: World, cents: number) {
  if (world.ledger.balance(HOUSE) >= cents) return
  world.ledger.move('outside', HOUSE, Math.max(cents, REFILL), 'Money for the house to trade with')
}
