import { HStack, useBreakpoint, VStack } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { View } from 'react-native'
import { inColumns } from './inColumns'
import type { MarketEntry } from './visibleSections'

type GroupedMarketsProps = {
  entries: MarketEntry[]
  renderEntry: (entry: MarketEntry) => ReactNode
}

/** A list of players narrower than this has no room for its prices. */
const NARROWEST = 360

/** Lists of players or teams: two columns where there is room, each without gaps. */
export function GroupedMarkets({ entries, renderEntry }: GroupedMarketsProps) {
  const { width: windowWidth, gutter, isDesktop } = useBreakpoint()
  // On a desktop other things stand beside the page.
  const [width, setWidth] = useState(isDesktop ? 0 : windowWidth - 2 * gutter)
  const columns = inColumns(entries, width < 2 * NARROWEST ? 1 : 2)
  return (
    <View onLayout={event => setWidth(event.nativeEvent.layout.width)}>
      <HStack align="flex-start">
        {columns.map((column, place) => (
          <VStack key={place} flex={1} style={{ minWidth: 0 }}>
            {column.map(renderEntry)}
          </VStack>
        ))}
      </HStack>
    </View>
  )
}
