import {
  FlashList,
  type FlashListProps,
  type FlashListRef,
  type ListRenderItemInfo,
} from '@shopify/flash-list'
import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager'
import { Fragment, type ReactNode, type Ref } from 'react'

const NOWHERE = { x: 0, y: 0, width: 0, height: 0 }
const { getRenderStack } = RecyclerViewManager.prototype

/**
 * A browser tells a row's size late. The list may be shorter by then, and the library throws where a row
 * asks for a place that is gone: such a place is nowhere, and such a row isn't drawn. Rows stand in the order in
 * which the keyboard and screen readers go through them, not in that in which they came into sight.
 */
RecyclerViewManager.prototype.getLayout = function (index) {
  return this.tryGetLayout(index) ?? NOWHERE
}
RecyclerViewManager.prototype.getRenderStack = function () {
  const rows = [...getRenderStack.call(this)]
  return new Map(
    rows
      .filter(([, { index }]) => index < this.getDataLength())
      .sort(([, one], [, other]) => one.index - other.index),
  )
}

type LongListProps<Row> = Omit<FlashListProps<Row>, 'renderItem' | 'keyExtractor'> & {
  ref?: Ref<FlashListRef<Row>>
  renderItem: (row: ListRenderItemInfo<Row>) => ReactNode
  keyExtractor: (row: Row, index: number) => string
}

/** A list of any length: only the rows near the screen are drawn. */
export function LongList<Row>({ renderItem, keyExtractor, ...props }: LongListProps<Row>) {
  return (
    <FlashList
      // It would keep rows that have left the screen for later ones, and with them places that a shorter list
      // no longer has: it threw when it looked for these.
      maxItemsInRecyclePool={0}
      {...props}
      keyExtractor={keyExtractor}
      // The list draws what comes into sight in the place of what leaves: without a key it would inherit its state.
      renderItem={row => (
        <Fragment key={keyExtractor(row.item, row.index)}>{renderItem(row)}</Fragment>
      )}
    />
  )
}
