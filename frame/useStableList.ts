import { replaceEqualDeep } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'

/**
 * Keeps each item of a list in its place while others change the list, so that a press can't hit the next row
 * when one above it is removed. Removed items stay, as `markGone` returns them, until the player has left
 * that part of the page.
 */
export function useStableList<Item>(
  items: Item[],
  idOf: (item: Item) => string,
  markGone: (item: Item) => Item,
  /** Calls the listener when the player leaves that part of the page. Returns the unsubscribe function. */
  onLeave: (listener: () => void) => () => void,
): Item[] {
  const [shown, setShown] = useState(items)
  const current = new Map(items.map(item => [idOf(item), item]))
  const shownIds = new Set(shown.map(idOf))
  const next = replaceEqualDeep(shown, [
    ...shown.map(item => current.get(idOf(item)) ?? markGone(item)),
    ...items.filter(item => !shownIds.has(idOf(item))),
  ])
  if (next !== shown) setShown(next)

  const hasGone = next.length > items.length
  const removeGone = useEffectEvent(() => setShown(next.filter(item => current.has(idOf(item)))))
  useEffect(() => {
    if (hasGone) return onLeave(() => removeGone())
  }, [hasGone, onLeave])
  return next
}
