import type { OrderContextHash } from '@quorvex/api'

/** One outcome may be narrated by several, each for its own time. */
const stories = new Set<{ hash: OrderContextHash }>()

/**
 * Says that a screen tells the player what becomes of this outcome: no toast does so too, until the
 * function that comes back is called.
 */
export function narrateOutcome(hash: OrderContextHash): () => void {
  const story = { hash }
  stories.add(story)
  return () => {
    stories.delete(story)
  }
}

export function isNarrated(hash: OrderContextHash): boolean {
  return [...stories].some(story => story.hash === hash)
}

/** When a toast last told of a trade. */
const told = new Map<OrderContextHash, number>()

export function noteTold(hash: OrderContextHash) {
  told.set(hash, Date.now())
}

/** Whether a toast has told of a trade on this outcome since then. */
export function wasTold(hash: OrderContextHash, since: number): boolean {
  return (told.get(hash) ?? 0) >= since
}
