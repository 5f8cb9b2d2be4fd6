/*
 * Supplies what stands in for a list of contests: a retry message, a skeleton or an empty text.
 * EngagementListStatus picks one from the state of the read, and the two simpler pieces are
 * exported for lists that word their own empty state.
 */
import type { EngagementRecord } from '@quorvex/api'
import { Card, EmptyState, Grid, HStack, Skeleton, VStack } from '@quorvex/ui'

/** The parts of a query's result that a list needs. */
export type ListQuery<Item> = {
  data?: Item[]
  isPending: boolean
  /**
   * In TanStack Query this is true only if the first load failed. A failed refetch leaves it
   * false, so contests that were already loaded aren't replaced by an error.
   */
  isLoadingError: boolean
  refetch: () => Promise<unknown>
}

export type EmptyListText = {
  title: string
  description: string
  actionLabel?: string
  onAction?: () => void
}

type EngagementListStatusProps = { list: ListQuery<EngagementRecord>; empty: EmptyListText }

/** Replaces a list that has no contests to show: it is loading, has failed to load or is empty. */
export function EngagementListStatus({ list, empty }: EngagementListStatusProps) {
  if (list.isLoadingError) return <ListUnavailable onRetry={() => void list.refetch()} />
  if (list.isPending) return <EngagementListSkeleton />
  // Reached without a look at data, so the caller must render this component only when it has no
  // rows.
  return <EmptyState icon="compass" {...empty} />
}

/**
 * The bars and boxes copy the outline of a card: icon, two lines of text and two labels. Pass a
 * lower count where fewer cards are expected, as for invitations.
 */
export function EngagementListSkeleton({ count = 4 }: { count?: number }) {
  return (
    <Grid min={340}>
      {Array.from({ length: count }, (_, index) => (
        <Card key={index} gap="md">
          <HStack gap="md">
            <Skeleton.Box width={40} height={40} />
            <VStack gap="xs" flex={1}>
              <Skeleton.Text variant="h3" width="70%" />
              <Skeleton.Text variant="caption" width="45%" />
            </VStack>
          </HStack>
          <HStack gap="sm">
            <Skeleton.Box width={88} height={24} />
            <Skeleton.Box width={64} height={24} />
          </HStack>
        </Card>
      ))}
    </Grid>
  )
}

export function ListUnavailable({ onRetry }: { onRetry: () => void }) {
  return <EmptyState title="Couldn't load these contests" onRetry={onRetry} />
}
