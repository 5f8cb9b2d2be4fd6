import { HStack, Text } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View, type ViewStyle } from 'react-native'
import { priceColumn } from './PriceCell'

type PriceRowProps = {
  /** Who or what is priced. */
  children?: ReactNode
  /** One price cell for each column. */
  cells: ReactNode
  style?: ViewStyle
}

const COLUMN_GAP = 6

/** One line of a card. Names keep almost half of a narrow one: there the cells give way. */
export function PriceRow({ children, cells, style }: PriceRowProps) {
  return (
    <HStack style={[{ gap: COLUMN_GAP }, style]}>
      <View style={{ flex: 1, minWidth: '45%' }}>{children}</View>
      {cells}
    </HStack>
  )
}

/** The labels over the price cells of the lines below. */
export function ColumnLabels({ labels }: { labels: string[] }) {
  return (
    <PriceRow
      cells={labels.map(label => (
        <Text
          key={label}
          color="textTertiary"
          align="center"
          numberOfLines={1}
          style={[priceColumn, { fontSize: 10, lineHeight: 14 }]}
        >
          {label}
        </Text>
      ))}
    />
  )
}
