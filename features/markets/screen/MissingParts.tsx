import { Button, HStack, Text } from '@quorvex/ui'

type MissingPartsProps = {
  /** Reads that failed while the rest of the board is there. */
  parts: { what: string; refetch: () => Promise<unknown> }[]
}

/** Says what the board lacks, which would else seem not to exist. */
export function MissingParts({ parts }: MissingPartsProps) {
  if (parts.length === 0) return null
  return (
    <HStack justify="space-between" padding="md" radius="md" background="surfaceMuted">
      <Text color="textSecondary" style={{ flexShrink: 1 }}>
        Couldn’t load the {parts.map(({ what }) => what).join(' and ')}.
      </Text>
      <Button
        size="sm"
        variant="secondary"
        title="Try again"
        onPress={() => {
          for (const { refetch } of parts) void refetch()
        }}
      />
    </HStack>
  )
}
