import { Button, Card, HStack, Text } from '@quorvex/ui'

type ReadFailedProps = { message: string; onRetry: () => void }

/** Stands where a part of the page could not be loaded. */
export function ReadFailed({ message, onRetry }: ReadFailedProps) {
  return (
    <Card padding="md">
      <HStack>
        <Text color="textSecondary" style={{ flex: 1 }}>
          {message}
        </Text>
        <Button size="sm" variant="secondary" title="Try again" onPress={onRetry} />
      </HStack>
    </Card>
  )
}
