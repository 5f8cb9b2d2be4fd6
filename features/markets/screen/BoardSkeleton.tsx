import { Card, Grid, HStack, Skeleton, VStack } from '@quorvex/ui'
import { PriceRow } from '../cards/prices/PriceRow'

/** Four games in outline. */
export function BoardSkeleton() {
  return (
    <Grid min={340} maxColumns={4} gap="md">
      {Array.from({ length: 4 }, (_, card) => (
        <Card key={card} padding="md" gap="md">
          <Skeleton.Text variant="caption" width="30%" />
          <TeamOutline />
          <TeamOutline />
        </Card>
      ))}
    </Grid>
  )
}

function TeamOutline() {
  return (
    <PriceRow prices={undefined}>
      <HStack gap="sm">
        <Skeleton.Box width={24} height={24} radius={5} />
        <VStack flex={1}>
          <Skeleton.Text width="70%" />
        </VStack>
      </HStack>
    </PriceRow>
  )
}
