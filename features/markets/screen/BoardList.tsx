import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { ContentContainer, layout, useBreakpoint } from '@quorvex/ui'
import { type ComponentType, type ReactElement, useState } from 'react'
import { View, type ViewStyle } from 'react-native'
import { type Entry, GAP } from './BoardEntry'
import type { BoardSection } from './boardSections'

export type CardsProps = {
  header: ReactElement
  entries: Entry[]
  columns: number
  contentStyle: ViewStyle
  /** Shown when there are no cards. */
  placeholder: ReactElement
  onRefresh: () => Promise<unknown>
  width: number
  onWidth: (measured: number) => void
}

type BoardListProps = Pick<CardsProps, 'header' | 'placeholder' | 'onRefresh'> & {
  /**
   * Renders the cards. The first page has a simpler component for this, because a virtualised list would make
   * up a quarter of its code.
   */
  Cards: ComponentType<CardsProps>
  sections: BoardSection[]
}

const NARROWEST_CARD = 340
const MOST_COLUMNS = 4

/** The board's cards, in as many columns as fit. */
export function BoardList({ Cards, header, sections, placeholder, onRefresh }: BoardListProps) {
  const { gutter, width: windowWidth, isDesktop } = useBreakpoint()
  const paddingBottom = useScrollBottomPadding()
  const [width, setWidth] = useState(
    Math.min(layout.contentBoard, windowWidth - (isDesktop ? layout.sidebar : 0)),
  )
  const room = width - 2 * gutter + GAP
  const columns = Math.max(1, Math.min(MOST_COLUMNS, Math.floor(room / (NARROWEST_CARD + GAP))))

  const entries = sections.flatMap(({ title, items }, place): Entry[] =>
    // Include the index in the id, because two tournaments may have the same title.
    title ? [{ kind: 'section', id: `${place} ${title}`, title }, ...items] : items,
  )
  const learnWidth = (measured: number) => {
    // While another page covers the list, its width is reported as 0.
    if (measured > 0) setWidth(measured)
  }

  return (
    <ContentContainer width="board" bleed style={{ flex: 1 }}>
      <Cards
        header={
          <View style={{ paddingHorizontal: GAP / 2, paddingBottom: GAP / 2 }}>{header}</View>
        }
        entries={entries}
        columns={columns}
        contentStyle={{ paddingHorizontal: gutter - GAP / 2, paddingBottom }}
        placeholder={placeholder}
        onRefresh={onRefresh}
        width={width}
        onWidth={learnWidth}
      />
    </ContentContainer>
  )
}
