import type { OrderContextHash } from '@quorvex/api'
import type { EntryChange } from './live/changes'

/** One outcome may be narrated by several, each for its own time. */
const stories = new Set<{ hash: OrderContextHash; only?: EntryChange['kind'] }>()

/**
 * Says that a screen tells the player what becomes of this outcome: no toast does so too, until the
 * function that comes back is called. With `only`, the toasts go on telling everything else.
 */
export function narrateOutcome(hash: OrderContextHash, only?: EntryChange['kind']): () => void {
  const story = { hash, only }
  stories.add(story)
  return () => {
    stories.delete(story)
  }
}

export function isNarrated(hash: OrderContextHash, change: EntryChange['kind']): boolean {
  return [...stories].some(
    story => story.hash === hash && (story.only === undefined || story.only === change),
  )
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
