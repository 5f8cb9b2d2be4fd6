import { replaceEqualDeep } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'

/**
 * For lists that others change while the player presses their buttons. Each item keeps its place, and what is gone stays
 * there, too, until the player has moved on: whoever goes for the next one must not press what has moved up.
 */
export function useStableList<Item>(
  items: Item[],
  idOf: (item: Item) => string,
  asGone: (item: Item) => Item,
  /** Answers how to stop listening. */
  whenMovedOn: (listener: () => void) => () => void,
): Item[] {
  const [shown, setShown] = useState(items)
  const current = new Map(items.map(item => [idOf(item), item]))
  const known = new Set(shown.map(idOf))
  const next = replaceEqualDeep(shown, [
    ...shown.map(item => current.get(idOf(item)) ?? asGone(item)),
    ...items.filter(item => !known.has(idOf(item))),
  ])
  if (next !== shown) setShown(next)

  const hasGone = next.length > items.length
  const closeUp = useEffectEvent(() => setShown(next.filter(item => current.has(idOf(item)))))
  useEffect(() => {
    if (hasGone) return whenMovedOn(() => closeUp())
  }, [hasGone, whenMovedOn])
  return next
}
