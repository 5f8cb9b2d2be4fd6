import { useStableList } from '@quorvex/frame'
import { usePlayScroll } from '../../../frame/PlayScroll'

/**
 * Keeps the order in which the player first saw the offers. Those that are gone stay until the page is
 * scrolled away.
 */
export function useStableOffers<Item>(
  items: Item[],
  idOf: (item: Item) => string,
  markGone: (item: Item) => Item,
): Item[] {
  return useStableList(items, idOf, markGone, usePlayScroll().onScrolledAway)
}
