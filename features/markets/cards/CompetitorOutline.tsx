/*
 * Draws grey shapes in the same column layout that real prices use. AWAITED_PRICES supplies the
 * cells, so asking for more columns than it holds adds none.
 */
import { HStack, Skeleton } from '@quorvex/ui'
import { View } from 'react-native'
import { AWAITED_PRICES, ColumnRow } from './prices/PriceRow'

/** A skeleton for a competitor and their prices. */
export function CompetitorOutline({ columns }: { columns: number }) {
  return (
    <ColumnRow columns={AWAITED_PRICES.slice(0, columns)}>
      <HStack gap="sm">
        <Skeleton.Box width={24} height={24} radius={5} />
        <View style={{ flex: 1 }}>
          <Skeleton.Text width="70%" />
        </View>
      </HStack>
    </ColumnRow>
  )
}
