import type { OrderContextHash } from '@quorvex/api'
import type { EntryChange } from './live/changes'

/**
 * The outcomes that a screen narrates: it shows their changes itself, so toasts about them are suppressed.
 * Several screens may narrate the same outcome.
 */
const narrations = new Set<{ hash: OrderContextHash; only?: EntryChange['kind'] }>()

/**
 * Suppresses the toasts about an outcome's changes, because the calling screen shows ("narrates") them
 * itself. Returns a function that allows the toasts again. With `only`, just the toasts about that kind of
 * change are suppressed.
 */
export function narrateOutcome(hash: OrderContextHash, only?: EntryChange['kind']): () => void {
  const narration = { hash, only }
  narrations.add(narration)
  return () => {
    narrations.delete(narration)
  }
}

export function isNarrated(hash: OrderContextHash, change: EntryChange['kind']): boolean {
  return [...narrations].some(
    narration =>
      narration.hash === hash && (narration.only === undefined || narration.only === change),
  )
}

/** For each outcome, when a toast last reported a fill or a sale. */
const lastToastAt = new Map<OrderContextHash, number>()

export function recordToast(hash: OrderContextHash) {
  lastToastAt.set(hash, Date.now())
}

/** Whether a toast has reported a fill or a sale of this outcome since the given time. */
export function hadToastSince(hash: OrderContextHash, since: number): boolean {
  return (lastToastAt.get(hash) ?? 0) >= since
}
