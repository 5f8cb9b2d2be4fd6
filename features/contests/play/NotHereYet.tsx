import { EmptyState } from '@quorvex/ui'

/** Stands in for a kind of contest that this app doesn't play yet. */
export function NotHereYet() {
  return <EmptyState title="Not here yet" description="You can’t play this kind of contest yet." />
}
