import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { firstPageIsOver, RestingList, useIsFirstPage } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { ContentContainer, LongList, layout, useBreakpoint } from '@quorvex/ui'
import type { FlashListRef } from '@shopify/flash-list'
import { type ReactElement, useRef, useState } from 'react'
import { View } from 'react-native'
import { type Entry, GAP, renderEntry } from './BoardEntry'
import type { BoardSection } from './boardSections'
import { CardsInSight } from './CardsInSight'
import { useTicketInPlace } from './useTicketInPlace'

type BoardListProps = {
  header: ReactElement
  sections: BoardSection[]
  /** Stands in the place of the cards when there are none. */
  placeholder: ReactElement
  onRefresh: () => Promise<unknown>
}

const NARROWEST_CARD = 340
const MOST_COLUMNS = 4

/** The board's cards, in as many columns as fit. Only those near the screen are drawn. */
export function BoardList({ header, sections, placeholder, onRefresh }: BoardListProps) {
  const { gutter, width: windowWidth, isDesktop } = useBreakpoint()
  const bottomPadding = useScrollBottomPadding()
  const pull = usePullToRefresh(onRefresh)
  const isFirstPage = useIsFirstPage()
  const [width, setWidth] = useState(
    Math.min(layout.contentBoard, windowWidth - (isDesktop ? layout.sidebar : 0)),
  )
  const room = width - 2 * gutter + GAP
  const columns = Math.max(1, Math.min(MOST_COLUMNS, Math.floor(room / (NARROWEST_CARD + GAP))))
  // A single column is two that each card spans: the list of one column would keep the heights that rows
  // of several cards had before the window became narrow.
  const tracks = Math.max(2, columns)

  const entries = sections.flatMap(({ title, items }, place): Entry[] =>
    // Two tournaments may bear one name.
    title ? [{ kind: 'section', id: `${place} ${title}`, title }, ...items] : items,
  )
  const list = useRef<FlashListRef<Entry>>(null)
  useTicketInPlace(list, entries, width)
  const learnWidth = (measured: number) => {
    // Covered by another page it measures nothing.
    if (measured > 0) setWidth(measured)
  }
  const top = <View style={{ paddingHorizontal: GAP / 2, paddingBottom: GAP / 2 }}>{header}</View>
  const paddingHorizontal = gutter - GAP / 2

  return (
    <ContentContainer width="board" bleed style={{ flex: 1 }}>
      {isFirstPage ? (
        <CardsInSight
          header={top}
          entries={entries}
          columns={columns}
          contentStyle={{ paddingHorizontal, paddingBottom: bottomPadding }}
        />
      ) : (
        <View style={{ flex: 1 }} onLayout={event => learnWidth(event.nativeEvent.layout.width)}>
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
              ListHeaderComponent={top}
              ListEmptyComponent={<View style={{ padding: GAP / 2 }}>{placeholder}</View>}
              contentContainerStyle={{ paddingHorizontal, paddingBottom: bottomPadding }}
              refreshing={pull.refreshing}
              onRefresh={pull.onRefresh}
              onLoad={firstPageIsOver}
              keyboardShouldPersistTaps="handled"
            />
          </RestingList>
        </View>
      )}
    </ContentContainer>
  )
}
