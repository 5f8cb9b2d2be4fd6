import { firstPageIsOver, RestingList } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { LongList } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { useRef } from 'react'
import { View } from 'react-native'
import { type Entry, GAP, renderEntry } from './BoardEntry'
import type { CardsProps } from './BoardList'
import { useTicketInPlace } from './useTicketInPlace'

/** The board's cards once the app is here. Only those near the screen are drawn. */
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
  // A single column is two that each card spans: the list of one column would keep the heights that rows
  // of several cards had before the window became narrow.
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
