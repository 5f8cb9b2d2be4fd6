import { LoadingErrorCard } from '@quorvex/frame'

type MissingPartsProps = {
  /** Queries that failed, while the rest of the board has loaded. */
  parts: { name: string; refetch: () => Promise<unknown> }[]
}

/** Tells the player which parts of the board couldn't be loaded. Otherwise they would seem not to exist. */
export function MissingParts({ parts }: MissingPartsProps) {
  if (parts.length === 0) return null
  return (
    <LoadingErrorCard
      message={`Couldn't load the ${parts.map(({ name }) => name).join(' and ')}.`}
      onRetry={() => {
        for (const { refetch } of parts) void refetch()
      }}
    />
  )
}
