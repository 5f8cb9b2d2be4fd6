/*
 * Turns one read of contests into a retry message, a skeleton, an empty state or a grid of cards,
 * tested in that order. The pieces for loading and failure are exported, so that another list can
 * show the same ones.
 */
import type { EngagementRecord } from '@quorvex/api'
import { Card, EmptyState, Grid, HStack, Skeleton, VStack } from '@quorvex/ui'
import { EngagementCard } from './EngagementCard'

/** What of a read a list shows. */
export type ListRead<Item> = {
  data?: Item[]
  isPending: boolean
  isLoadingError: boolean
  /**
   * The result is ignored here. Changes come back through the other fields.
   */
  refetch: () => Promise<unknown>
}

export type EmptyWords = {
  title: string
  description: string
  actionLabel?: string
  /**
   * Belongs with actionLabel: the one is the button's text, the other what it does.
   */
  onAction?: () => void
}

type EngagementListProps = {
  list: ListRead<EngagementRecord>
  empty: EmptyWords
  onOpen: (engagement: EngagementRecord) => void
}

export function EngagementList({ list, empty, onOpen }: EngagementListProps) {
  // Tested first, so that a failed read offers a retry whatever the other fields say.
  if (list.isLoadingError) return <ListUnavailable onRetry={() => void list.refetch()} />
  if (list.isPending) return <EngagementListSkeleton />
  // Covers both missing data and an empty array. From here on there is at least one contest.
  if (!list.data?.length) return <EmptyState icon="compass" {...empty} />
  return (
    <Grid min={340}>
      {list.data.map(engagement => (
        <EngagementCard
          key={engagement.engagement_key}
          engagement={engagement}
          onPress={onOpen}
          onAction={onOpen}
        />
      ))}
    </Grid>
  )
}

/**
 * The same column width as the real grid, so the cards take over the skeleton's columns when they
 * arrive.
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
