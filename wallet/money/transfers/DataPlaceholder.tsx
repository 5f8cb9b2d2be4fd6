import { LoadingErrorCard } from '@quorvex/frame'
import { Skeleton } from '@quorvex/ui'

type DataPlaceholderProps = {
  /** Completes the error message, such as "addresses" in "Couldn't load your addresses." */
  dataName: string
  query: { isError: boolean; refetch: () => unknown }
}

/** Shown in place of data that a transfer needs, while it is loading and when loading has failed. */
export function DataPlaceholder({ dataName, query }: DataPlaceholderProps) {
  if (!query.isError) return <Skeleton.Box height={96} />
  return <LoadingErrorCard message={`Couldn't load your ${dataName}.`} onRetry={query.refetch} />
}
