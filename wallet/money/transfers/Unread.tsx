import { ReadFailed } from '@quorvex/frame'
import { Skeleton } from '@quorvex/ui'

type UnreadProps = {
  /** As in "Couldn't load your addresses." */
  what: string
  read: { isError: boolean; refetch: () => unknown }
}

/** Stands where a transfer needs a record of the player's that isn't here. */
export function Unread({ what, read }: UnreadProps) {
  if (!read.isError) return <Skeleton.Box height={96} />
  return <ReadFailed message={`Couldn't load your ${what}.`} onRetry={read.refetch} />
}
