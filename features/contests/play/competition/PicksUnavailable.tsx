import { EmptyState } from '@quorvex/ui'

type PicksUnavailableProps = { picks: { isLoadingError: boolean; refetch: () => Promise<unknown> } }

/** Shown if the player's picks failed to load. Until they load, nothing can be picked. */
export function PicksUnavailable({ picks }: PicksUnavailableProps) {
  if (!picks.isLoadingError) return null
  return <EmptyState title="Couldn't load your picks" onRetry={picks.refetch} />
}
