import type { EngagementRecord } from '@quorvex/api'
import { EmptyState, Grid, Skeleton } from '@quorvex/ui'
import { EngagementCard } from './EngagementCard'

/** What of a read a list shows. */
export type ListRead<Item> = {
  data?: Item[]
  isPending: boolean
  isLoadingError: boolean
  refetch: () => Promise<unknown>
}

export type EmptyWords = {
  title: string
  description: string
  actionLabel?: string
  onAction?: () => void
}

type EngagementListProps = {
  list: ListRead<EngagementRecord>
  empty: EmptyWords
  onOpen: (engagement: EngagementRecord) => void
}

export function EngagementList({ list, empty, onOpen }: EngagementListProps) {
  if (list.isLoadingError) return <ListUnavailable onRetry={() => void list.refetch()} />
  if (list.isPending) return <EngagementListSkeleton />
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

export function EngagementListSkeleton({ count = 4 }: { count?: number }) {
  return (
    <Grid min={340}>
      {Array.from({ length: count }, (_, index) => (
        <Skeleton.Box key={index} height={180} />
      ))}
    </Grid>
  )
}

export function ListUnavailable({ onRetry }: { onRetry: () => void }) {
  return <EmptyState title="Couldn't load these contests" onRetry={onRetry} />
}
