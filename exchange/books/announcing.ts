import type { OrderContextHash } from '@quorvex/api'

/** The service sends our own order back to us; for this long, that is not news to announce. */
const OWN_ECHO_MS = 6_000

const ownChanges = new Map<OrderContextHash, number>()
/** One outcome may be narrated by several, each for its own time. */
const narrators = new Map<symbol, OrderContextHash>()

export function stampOwnChange(hash: OrderContextHash, now = Date.now()) {
  ownChanges.set(hash, now)
}

/** Whether a pushed change is the echo of what the player has just done. */
export function isOwnChange(hash: OrderContextHash, now = Date.now()): boolean {
  const changedAt = ownChanges.get(hash)
  return changedAt !== undefined && now - changedAt <= OWN_ECHO_MS
}

/**
 * Says that a screen tells the player what becomes of an outcome: no toast does so too, until the
 * function that comes back is called.
 */
export function narrateOutcome(hash: OrderContextHash): () => void {
  const narrator = Symbol(hash)
  narrators.set(narrator, hash)
  return () => {
    narrators.delete(narrator)
  }
}

export function isNarrated(hash: OrderContextHash): boolean {
  return [...narrators.values()].includes(hash)
}
