import type { OrderContextHash } from '@quorvex/api'
import type { EntryChange } from './live/changes'

/** The outcomes for which toasts are suppressed. Several screens may suppress them for the same outcome. */
const stories = new Set<{ hash: OrderContextHash; only?: EntryChange['kind'] }>()

/**
 * Suppresses the toasts about an outcome's changes, because the calling screen shows them itself. Returns a
 * function that ends this. With `only`, just the toasts about that kind of change are suppressed.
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

/** For each outcome, when a toast last reported a fill or a sale. */
const told = new Map<OrderContextHash, number>()

export function noteTold(hash: OrderContextHash) {
  told.set(hash, Date.now())
}

/** Whether a toast has reported a fill or a sale of this outcome since the given time. */
export function wasTold(hash: OrderContextHash, since: number): boolean {
  return (told.get(hash) ?? 0) >= since
}
