import { SectionHeader, spacing } from '@quorvex/ui'
import { View } from 'react-native'
import { BoardCard } from './BoardCard'
import type { BoardItem } from './boardSections'

export type BoardEntry = { kind: 'section'; id: string; title: string } | BoardItem

export const CARD_GAP = spacing.md

/** Half of the gap on each side, because the list has no option for gaps between columns. */
const cardSpace = { flexGrow: 1, padding: CARD_GAP / 2 }
const sectionSpace = {
  paddingHorizontal: CARD_GAP / 2,
  paddingTop: spacing.xl - CARD_GAP / 2,
  paddingBottom: spacing.sm - CARD_GAP / 2,
}

export function renderBoardEntry({ item }: { item: BoardEntry }) {
  return (
    <View style={item.kind === 'section' ? sectionSpace : cardSpace}>
      {item.kind === 'section' ? <SectionHeader title={item.title} /> : <BoardCard item={item} />}
    </View>
  )
}
