import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list'
import type { Ref } from 'react'

type LongListProps<Row> = FlashListProps<Row> & { ref?: Ref<FlashListRef<Row>> }

/** A list of any length: only the rows near the screen are drawn. */
export function LongList<Row>(props: LongListProps<Row>) {
  // It would keep rows that have left the screen for later ones, and with them places that a shorter list
  // no longer has: it threw when it looked for these.
  return <FlashList maxItemsInRecyclePool={0} {...props} />
}
