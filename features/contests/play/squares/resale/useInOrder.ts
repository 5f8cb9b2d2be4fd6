import { useStableList } from '@quorvex/frame'
import { usePlayScroll } from '../../../frame/PlayScroll'

/**
 * Keeps the items in the order in which they first appeared, and shows removed ones until the player
 * scrolls on. So no button moves under a finger that is about to press it.
 */
export function useInOrder<Item>(
  items: Item[],
  idOf: (item: Item) => string,
  asGone: (item: Item) => Item,
): Item[] {
  return useStableList(items, idOf, asGone, usePlayScroll().whenMovedOn)
}
