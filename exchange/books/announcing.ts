import type { Id, OrderContextHash } from '@quorvex/api'

type Story = { hash: OrderContextHash; orderIds: string[] }

/** One outcome may be narrated by several, each for its own time. */
const stories = new Set<Story>()

/**
 * Says that a screen tells the player what becomes of these orders, or of one that the books don’t list
 * yet: no toast does so too, until the function that comes back is called.
 */
export function narrateOutcome(hash: OrderContextHash, orderIds: Id[] = []): () => void {
  const story = { hash, orderIds: orderIds.map(String) }
  stories.add(story)
  return () => {
    stories.delete(story)
  }
}

/** Whether a change is told already. One that touches an order in the books belongs to that order’s story. */
export function isNarrated(hash: OrderContextHash, touchedId?: string): boolean {
  return [...stories].some(
    story => story.hash === hash && (touchedId === undefined || story.orderIds.includes(touchedId)),
  )
}
