/*
 * Shows one side of the order book in a window of seven rows, or at full height when expanded.
 * While collapsed, it scrolls to the marker whenever the marker's row or the number of offers
 * changes.
 */
import { useEffect, useRef } from 'react'
import { ScrollView, View } from 'react-native'
import {
  BOTTOM_PADDING,
  LadderRows,
  type LadderRowsProps,
  ROW_HEIGHT,
  ROWS_ABOVE_MARKER,
  TOP_PADDING,
} from './LadderRows'

export const COLLAPSED_ROWS = 7

/** A column of the market page's ladder. Unless it is expanded, it scrolls by itself. */
export function LadderColumn({ isExpanded, ...column }: LadderRowsProps & { isExpanded: boolean }) {
  const scrollView = useRef<ScrollView>(null)
  const markedRow = column.marker?.row
  const { length } = column.rungs
  useEffect(() => {
    if (markedRow === undefined || isExpanded) return
    // With 20 offers and the marker at row 10, this is min(7, 13), so row 7 is on top. Short lists
    // give a negative row, which becomes 0 below.
    const row = Math.min(markedRow - ROWS_ABOVE_MARKER, length - COLLAPSED_ROWS)
    scrollView.current?.scrollTo({ y: Math.max(0, row) * ROW_HEIGHT })
  }, [markedRow, isExpanded, length])

  return (
    <View style={{ flex: 1, minWidth: 0 }}>
      {isExpanded ? (
        <LadderRows {...column} />
      ) : (
        <ScrollView
          ref={scrollView}
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          style={{ maxHeight: TOP_PADDING + COLLAPSED_ROWS * ROW_HEIGHT + BOTTOM_PADDING }}
        >
          <LadderRows {...column} />
        </ScrollView>
      )}
    </View>
  )
}
