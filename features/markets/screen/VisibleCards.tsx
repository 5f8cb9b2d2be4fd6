import { useState } from 'react'
import { ScrollView, useWindowDimensions, View } from 'react-native'
import { type BoardEntry, renderBoardEntry } from './BoardEntry'
import type { CardsProps } from './BoardList'

/** Slightly less than the real sizes, so that rather too many cards are rendered than too few. */
const CARDS_TOP = 340
const MIN_FUTURE_HEIGHT = 300
const MIN_CARD_HEIGHT = 190

/** Window heights to render after the first scroll. Nobody scrolls further before the app has loaded. */
const WINDOWS_AHEAD = 4

/**
 * The board's cards on the first page, which shows the board while the app is loading. Renders only the
 * visible cards until the player scrolls.
 */
export function VisibleCards({ header, entries, columns, contentStyle }: CardsProps) {
  const { height } = useWindowDimensions()
  const [windowHeights, setWindowHeights] = useState(1)
  const count = countVisible(entries, columns, height * windowHeights)
  const rowsLeft = Math.ceil((entries.length - count) / columns)
  return (
    <ScrollView
      onScroll={() => setWindowHeights(WINDOWS_AHEAD)}
      scrollEventThrottle={16}
      contentContainerStyle={contentStyle}
    >
      {header}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
        {entries.slice(0, count).map(item => (
          <View key={item.id} style={{ width: `${100 / columns}%` }}>
            {renderBoardEntry({ item })}
          </View>
        ))}
      </View>
      <View style={{ height: rowsLeft * MIN_CARD_HEIGHT }} />
    </ScrollView>
  )
}

function countVisible(entries: BoardEntry[], columns: number, height: number): number {
  let count = 0
  for (let top = CARDS_TOP; top < height && count < entries.length; count += columns) {
    top += entries[count]?.kind === 'future' ? MIN_FUTURE_HEIGHT : MIN_CARD_HEIGHT
  }
  return Math.min(count, entries.length)
}
