import { EmptyState } from '@quorvex/ui'

type PicksUnreadProps = { picks: { isLoadingError: boolean; refetch: () => Promise<unknown> } }

/** Without the player's picks nothing can be picked: they may be there all the same. */
export function PicksUnread({ picks }: PicksUnreadProps) {
  if (!picks.isLoadingError) return null
  return <EmptyState title="Couldn't load your picks" onRetry={picks.refetch} />
}
