/*
 * Picks what to show for a thread, in this order: a failed load, a skeleton, an invitation to
 * write, or the list of comments.
 */
import type { AnchorType } from '@quorvex/api'
import { Box, EmptyState, Skeleton } from '@quorvex/ui'
import { Comments } from './Comments'
import { useThread } from './queries'

type ThreadPanelProps = { anchorType: AnchorType; anchorKey: string; isWriting: boolean }

/** All comments of a thread, the newest first. */
export function ThreadPanel({ anchorType, anchorKey, isWriting }: ThreadPanelProps) {
  const thread = useThread(anchorType, anchorKey)

  // Covers only a failed first load. If a later refetch fails, the comments loaded before stay on
  // the screen.
  if (thread.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load the discussion"
        description="Something went wrong on our end."
        onRetry={thread.refetch}
      />
    )
  }
  if (!thread.data) {
    return (
      <Box paddingX="lg">
        <Skeleton.List count={2} height={54} />
      </Box>
    )
  }
  // `Comments` requires at least one comment, so an empty thread must be handled before it.
  if (thread.data.comments.length === 0) {
    return (
      <EmptyState
        icon="users"
        title="Nothing here yet"
        description="Be the first to say something."
      />
    )
  }
  return (
    <Comments
      thread={thread.data}
      anchorType={anchorType}
      anchorKey={anchorKey}
      isWriting={isWriting}
    />
  )
}
