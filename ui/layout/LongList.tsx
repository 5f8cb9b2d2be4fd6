import {
  FlashList,
  type FlashListProps,
  type FlashListRef,
  type ListRenderItemInfo,
} from '@shopify/flash-list'
import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager'
import { Fragment, type ReactNode, type Ref } from 'react'

const EMPTY_LAYOUT = { x: 0, y: 0, width: 0, height: 0 }
const { getRenderStack } = RecyclerViewManager.prototype

/**
 * Works around two problems of the library.
 *
 * Browsers report a row's size late. If the list has become shorter by then, the library throws, because
 * the row has no layout any more. So such a row gets an empty layout, and isn't rendered.
 *
 * The library also renders rows in the order in which they became visible. They are sorted here, because
 * the keyboard and screen readers follow the order of rendering.
 */
RecyclerViewManager.prototype.getLayout = function (index) {
  return this.tryGetLayout(index) ?? EMPTY_LAYOUT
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

/** A list of any length. Only the rows near the screen are rendered. */
export function LongList<Row>({ renderItem, keyExtractor, ...props }: LongListProps<Row>) {
  return (
    <FlashList
      // Don't keep rows that have left the screen for reuse. The library would also keep their indexes, and
      // throw if the list has become shorter.
      maxItemsInRecyclePool={0}
      {...props}
      keyExtractor={keyExtractor}
      // The list reuses the component of a row that leaves the screen for a row that enters it. With a key,
      // the new row doesn't inherit the old one's state.
      renderItem={row => (
        <Fragment key={keyExtractor(row.item, row.index)}>{renderItem(row)}</Fragment>
      )}
    />
  )
}
