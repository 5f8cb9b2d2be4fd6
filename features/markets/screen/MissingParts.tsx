import { ReadFailed } from '@quorvex/frame'

type MissingPartsProps = {
  /** Reads that failed while the rest of the board is there. */
  parts: { what: string; refetch: () => Promise<unknown> }[]
}

/** Says what the board lacks, which would else seem not to exist. */
export function MissingParts({ parts }: MissingPartsProps) {
  if (parts.length === 0) return null
  return (
    <ReadFailed
      message={`Couldn't load the ${parts.map(({ what }) => what).join(' and ')}.`}
      onRetry={() => {
        for (const { refetch } of parts) void refetch()
      }}
    />
  )
}
