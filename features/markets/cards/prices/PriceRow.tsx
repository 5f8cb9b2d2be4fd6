import type { BoardCell } from '@quorvex/exchange/games'
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { usePlayerSettings } from '@quorvex/frame/player'
import { HStack, Skeleton, Text } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { useWindowDimensions, View, type ViewStyle } from 'react-native'
import { PriceCell, priceCellStyle, priceColumnStyle } from './PriceCell'

type PriceRowProps = {
  /** The name of the team or participant. */
  children: ReactNode
  /** One for each column. Undefined while they are loading: skeletons then take their space. */
  prices:
    | {
        cell: BoardCell | undefined
        onPress: (cell: BoardCell) => void
        holding?: HoldingTotals
      }[]
    | undefined
  style?: ViewStyle
}

/** In narrower windows, the price cells shrink to leave space for the names. */
const NARROW_WIDTH = 360

/** A row of a card, with a price cell in each column. */
export function PriceRow({ children, prices, style }: PriceRowProps) {
  // Read once per row instead of in each cell, because a board has hundreds of cells.
  const settings = usePlayerSettings()
  const isNarrow = useWindowDimensions().width < NARROW_WIDTH
  return (
    <ColumnRow
      style={style}
      columns={
        prices?.map((price, column) => (
          <PriceCell key={column} {...price} settings={settings} isNarrow={isNarrow} />
        )) ?? PRICE_SKELETONS
      }
    >
      {children}
    </ColumnRow>
  )
}

export const PRICE_SKELETONS = [1, 2, 3].map(column => (
  <Skeleton.Box key={column} radius={6} style={priceCellStyle} />
))

const LABEL_OVERFLOW = 8

/** The labels above the price cells. */
export function ColumnLabels({ labels }: { labels: string[] }) {
  return (
    <ColumnRow
      columns={labels.map(label => (
        <View key={label} style={priceColumnStyle}>
          {/* Large text may extend into the gaps between the columns. */}
          <View style={{ marginHorizontal: -LABEL_OVERFLOW }}>
            <Text
              color="textSecondary"
              align="center"
              numberOfLines={1}
              adjustsFontSizeToFit
              style={{ fontSize: 10, lineHeight: 14 }}
            >
              {label}
            </Text>
          </View>
        </View>
      ))}
    />
  )
}

type ColumnRowProps = { children?: ReactNode; columns: ReactNode; style?: ViewStyle }

/** On narrow cards, the name keeps 43% of the width, and the columns shrink. */
export function ColumnRow({ children, columns, style }: ColumnRowProps) {
  return (
    <HStack style={[{ gap: 6 }, style]}>
      <View style={{ flex: 1, minWidth: '43%' }}>{children}</View>
      {columns}
    </HStack>
  )
}
