import { useStableList } from '@quorvex/frame'
import { usePlayScroll } from '../../../frame/PlayScroll'

/** The best come first when the player begins to look. From then on each keeps its place until the player scrolls on. */
export function useInOrder<Item>(
  items: Item[],
  idOf: (item: Item) => string,
  asGone: (item: Item) => Item,
): Item[] {
  return useStableList(items, idOf, asGone, usePlayScroll().whenMovedOn)
}
