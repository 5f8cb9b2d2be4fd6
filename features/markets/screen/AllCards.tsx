import { firstPageIsOver, RestingList } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { LongList } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useRef } from 'react'
import { View } from 'react-native'
import { type Entry, GAP, renderEntry } from './BoardEntry'
import type { CardsProps } from './BoardList'
import { useTicketInPlace } from './useTicketInPlace'

/** The board's cards in a virtualised list, which replaces `CardsInSight` once the app has loaded. */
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
  const list = useRef<FlashListRef<Entry>>(null)
  useTicketInPlace(list, entries, width)
  // For a single column, let each card span two. With one column, the list would keep the row heights that it
  // measured with several columns, before the window became narrow.
  const tracks = Math.max(2, columns)

  return (
    <View style={{ flex: 1 }} onLayout={event => onWidth(event.nativeEvent.layout.width)}>
      <RestingList>
        <LongList
          ref={list}
          data={entries}
          renderItem={renderEntry}
          keyExtractor={({ kind, id }) => `${kind}:${id}`}
          getItemType={({ kind }) => kind}
          numColumns={tracks}
          overrideItemLayout={(layout, { kind }) => {
            const isWide = columns === 1 || kind === 'section' || kind === 'upcoming'
            layout.span = isWide ? tracks : 1
          }}
          ListHeaderComponent={header}
          ListEmptyComponent={<View style={{ padding: GAP / 2 }}>{placeholder}</View>}
          contentContainerStyle={contentStyle}
          refreshing={pull.refreshing}
          onRefresh={pull.onRefresh}
          onLoad={firstPageIsOver}
          keyboardShouldPersistTaps="handled"
        />
      </RestingList>
    </View>
  )
}
