import { ReadFailed } from '@quorvex/frame'
import { Skeleton } from '@quorvex/ui'

type UnreadProps = {
  /** Completes the error message, such as "addresses" in "Couldn't load your addresses." */
  what: string
  read: { isError: boolean; refetch: () => unknown }
}

/** Shown in place of data that a transfer needs, while it is loading and when loading has failed. */
export function Unread({ what, read }: UnreadProps) {
  if (!read.isError) return <Skeleton.Box height={96} />
  return <ReadFailed message={`Couldn't load your ${what}.`} onRetry={read.refetch} />
}
