import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { ContentContainer, SectionHeader, spacing, useBreakpoint } from '@quorvex/ui'
import { FlashList } from '@shopify/flash-list'
import { type ReactElement, useState } from 'react'
import { View } from 'react-native'
import { BoardCard } from './BoardCard'
import type { BoardItem, BoardSection } from './boardSections'

type BoardListProps = {
  header: ReactElement
  sections: BoardSection[]
  /** Stands in the place of the cards when there are none. */
  placeholder: ReactElement
  onRefresh: () => Promise<unknown>
}

type Entry = { kind: 'section'; id: string; title: string } | BoardItem

const GAP = spacing.md
const NARROWEST_CARD = 340
const MOST_COLUMNS = 4

/** The board's cards, in as many columns as fit. Only those near the screen are drawn. */
export function BoardList({ header, sections, placeholder, onRefresh }: BoardListProps) {
  const { gutter, width: windowWidth } = useBreakpoint()
  const bottomPadding = useScrollBottomPadding()
  const pull = usePullToRefresh(onRefresh)
  const [width, setWidth] = useState(windowWidth)
  const room = width - 2 * gutter + GAP
  const columns = Math.max(1, Math.min(MOST_COLUMNS, Math.floor(room / (NARROWEST_CARD + GAP))))

  const entries = sections.flatMap(({ title, items }, place): Entry[] =>
    // Two tournaments may bear one name.
    title ? [{ kind: 'section', id: `${place} ${title}`, title }, ...items] : items,
  )
  return (
    <ContentContainer width="board" bleed style={{ flex: 1 }}>
      <View style={{ flex: 1 }} onLayout={event => setWidth(event.nativeEvent.layout.width)}>
        <FlashList
          data={entries}
          renderItem={renderEntry}
          keyExtractor={({ kind, id }) => `${kind}:${id}`}
          getItemType={({ kind }) => kind}
          numColumns={columns}
          overrideItemLayout={(layout, { kind }) => {
            layout.span = kind === 'section' || kind === 'upcoming' ? columns : 1
          }}
          ListHeaderComponent={<View style={{ paddingHorizontal: GAP / 2 }}>{header}</View>}
          ListEmptyComponent={
            <View style={{ padding: GAP / 2, paddingTop: GAP }}>{placeholder}</View>
          }
          contentContainerStyle={{
            paddingHorizontal: gutter - GAP / 2,
            paddingBottom: bottomPadding,
          }}
          refreshing={pull.refreshing}
          onRefresh={pull.onRefresh}
          keyboardShouldPersistTaps="handled"
        />
      </View>
    </ContentContainer>
  )
}

/** Half of the gap on each side: the list itself knows no gaps between columns. */
const cardSpace = { flexGrow: 1, padding: GAP / 2 }
const sectionSpace = {
  paddingHorizontal: GAP / 2,
  paddingTop: spacing.xl - GAP / 2,
  paddingBottom: spacing.sm - GAP / 2,
}

function renderEntry({ item }: { item: Entry }) {
  return (
    <View style={item.kind === 'section' ? sectionSpace : cardSpace}>
      {item.kind === 'section' ? <SectionHeader title={item.title} /> : <BoardCard item={item} />}
    </View>
  )
}
