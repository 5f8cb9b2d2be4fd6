/*
 * Fills the place of the cards while the board loads. The minimum width of 340 and the limit of
 * four columns match those in BoardList, so keep them in step.
 */
import { Card, Grid, Skeleton, VStack } from '@quorvex/ui'
import { CompetitorSkeleton } from '../cards/CompetitorSkeleton'

export function BoardSkeleton() {
  return (
    <Grid min={340} maxColumns={4} gap="md">
      {Array.from({ length: 4 }, (_, card) => (
        <Card key={card} padding="md">
          <Skeleton.Outline>
            <VStack gap="md">
              <Skeleton.Text variant="caption" width="30%" />
              <CompetitorSkeleton columns={3} />
              <CompetitorSkeleton columns={3} />
            </VStack>
          </Skeleton.Outline>
        </Card>
      ))}
    </Grid>
  )
}
