import { useStableOrder } from '@quorvex/exchange/board'

/** The best come first when the player begins to look. From then on each keeps its place. */
export function useInOrder<Item>(items: Item[], idOf: (item: Item) => string): Item[] {
  const byId = new Map(items.map(item => [idOf(item), item]))
  return useStableOrder([...byId.keys()]).flatMap(id => byId.get(id) ?? [])
}
