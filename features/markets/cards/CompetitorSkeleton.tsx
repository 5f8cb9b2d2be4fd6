/*
 * Draws a placeholder line through the same ColumnRow as the other price rows. PRICE_SKELETONS is
 * cut to the wanted number of columns, so its length is the upper limit.
 */
import { HStack, Skeleton } from '@quorvex/ui'
import { View } from 'react-native'
import { ColumnRow, PRICE_SKELETONS } from './prices/PriceRow'

/** A skeleton for a competitor and their prices. */
export function CompetitorSkeleton({ columns }: { columns: number }) {
  return (
    <ColumnRow columns={PRICE_SKELETONS.slice(0, columns)}>
      <HStack gap="sm">
        <Skeleton.Box width={24} height={24} radius={5} />
        <View style={{ flex: 1 }}>
          <Skeleton.Text width="70%" />
        </View>
      </HStack>
    </ColumnRow>
  )
}
