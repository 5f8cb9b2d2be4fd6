import { HStack, Skeleton, VStack } from '@quorvex/ui'
import { PriceRow } from './prices/PriceRow'

/** A competitor who is still to come, and as many prices. */
export function CompetitorOutline({ columns }: { columns: number }) {
  return (
    <PriceRow prices={undefined} columns={columns}>
      <HStack gap="sm">
        <Skeleton.Box width={24} height={24} radius={5} />
        <VStack flex={1}>
          <Skeleton.Text width="70%" />
        </VStack>
      </HStack>
    </PriceRow>
  )
}
