import { useState } from 'react'
import { ScrollView, useWindowDimensions, View } from 'react-native'
import { type Entry, renderEntry } from './BoardEntry'
import type { CardsProps } from './BoardList'

/** The cards begin lower than this, and are higher: too many are drawn rather than too few. */
const CARDS_TOP = 340
const LOWEST_FUTURE = 300
const LOWEST_CARD = 190

/** Drawn as soon as the player scrolls: nobody gets further before the app is here. */
const WINDOWS_AHEAD = 4

/** The list as the first page shows it: what is out of sight isn't drawn until somebody goes there. */
export function CardsInSight({ header, entries, columns, contentStyle }: CardsProps) {
  const { height } = useWindowDimensions()
  const [windows, setWindows] = useState(1)
  const count = countInSight(entries, columns, height * windows)
  const rowsLeft = Math.ceil((entries.length - count) / columns)
  return (
    <ScrollView
      onScroll={() => setWindows(WINDOWS_AHEAD)}
      scrollEventThrottle={16}
      contentContainerStyle={contentStyle}
    >
      {header}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
        {entries.slice(0, count).map(item => (
          <View key={item.id} style={{ width: `${100 / columns}%` }}>
            {renderEntry({ item })}
          </View>
        ))}
      </View>
      <View style={{ height: rowsLeft * LOWEST_CARD }} />
    </ScrollView>
  )
}

function countInSight(entries: Entry[], columns: number, height: number): number {
  let count = 0
  for (let top = CARDS_TOP; top < height && count < entries.length; count += columns) {
    top += entries[count]?.kind === 'future' ? LOWEST_FUTURE : LOWEST_CARD
  }
  return Math.min(count, entries.length)
}
