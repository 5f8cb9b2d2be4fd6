import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { ContentContainer, layout, useBreakpoint } from '@quorvex/ui'
import { type ComponentType, type ReactElement, useState } from 'react'
import { View, type ViewStyle } from 'react-native'
import { type BoardEntry, CARD_GAP } from './BoardEntry'
import type { BoardSection } from './boardSections'

export type CardsProps = {
  header: ReactElement
  entries: BoardEntry[]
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

const MIN_CARD_WIDTH = 340
const MAX_COLUMNS = 4

/** The board's cards, in as many columns as fit. */
export function BoardList({ Cards, header, sections, placeholder, onRefresh }: BoardListProps) {
  const { gutter, width: windowWidth, isDesktop } = useBreakpoint()
  const paddingBottom = useScrollBottomPadding()
  const [width, setWidth] = useState(
    Math.min(layout.contentBoard, windowWidth - (isDesktop ? layout.sidebar : 0)),
  )
  const availableWidth = width - 2 * gutter + CARD_GAP
  const columns = Math.max(
    1,
    Math.min(MAX_COLUMNS, Math.floor(availableWidth / (MIN_CARD_WIDTH + CARD_GAP))),
  )

  const entries = sections.flatMap(({ title, items }, index): BoardEntry[] =>
    // Include the index in the id, because two tournaments may have the same title.
    title ? [{ kind: 'section', id: `${index} ${title}`, title }, ...items] : items,
  )
  const updateWidth = (measured: number) => {
    // While another page covers the list, its width is reported as 0.
    if (measured > 0) setWidth(measured)
  }

  return (
    <ContentContainer width="board" bleed style={{ flex: 1 }}>
      <Cards
        header={
          <View style={{ paddingHorizontal: CARD_GAP / 2, paddingBottom: CARD_GAP / 2 }}>
            {header}
          </View>
        }
        entries={entries}
        columns={columns}
        contentStyle={{ paddingHorizontal: gutter - CARD_GAP / 2, paddingBottom }}
        placeholder={placeholder}
        onRefresh={onRefresh}
        width={width}
        onWidth={updateWidth}
      />
    </ContentContainer>
  )
}
