import { PauseWhenCovered, removeFirstPage } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { LongList } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useRef } from 'react'
import { View } from 'react-native'
import { type BoardEntry, CARD_GAP, renderBoardEntry } from './BoardEntry'
import type { CardsProps } from './BoardList'
import { useKeepCardInPlace } from './useKeepCardInPlace'

/** The board's cards in a virtualised list, which replaces `VisibleCards` once the app has loaded. */
export function AllCards({
  header,
  entries,
  columns,
  contentStyle,
  placeholder,
  onRefresh,
  width,
  onWidth,
}: CardsProps) {
  const pull = usePullToRefresh(onRefresh)
  const list = useRef<FlashListRef<BoardEntry>>(null)
  useKeepCardInPlace(list, entries, width)
  // Always use at least two columns. In a narrow window, each card spans both. If the list itself changed
  // to one column, it would keep the row heights that it measured with several.
  const listColumns = Math.max(2, columns)

  return (
    <View style={{ flex: 1 }} onLayout={event => onWidth(event.nativeEvent.layout.width)}>
      <PauseWhenCovered>
        <LongList
          ref={list}
          data={entries}
          renderItem={renderBoardEntry}
          keyExtractor={({ kind, id }) => `${kind}:${id}`}
          getItemType={({ kind }) => kind}
          numColumns={listColumns}
          overrideItemLayout={(layout, { kind }) => {
            const isWide = columns === 1 || kind === 'section' || kind === 'upcoming'
            layout.span = isWide ? listColumns : 1
          }}
          ListHeaderComponent={header}
          ListEmptyComponent={<View style={{ padding: CARD_GAP / 2 }}>{placeholder}</View>}
          contentContainerStyle={contentStyle}
          refreshing={pull.refreshing}
          onRefresh={pull.onRefresh}
          onLoad={removeFirstPage}
          keyboardShouldPersistTaps="handled"
        />
      </PauseWhenCovered>
    </View>
  )
}
