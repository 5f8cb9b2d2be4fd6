import { Button, HStack, Text } from '@quorvex/ui'

export type RetryRowProps = { message: string; onRetry: () => unknown }

/** One line of a card that could not be loaded. */
export function RetryRow({ message, onRetry }: RetryRowProps) {
  return (
    <HStack>
      <Text color="textSecondary" style={{ flex: 1 }}>
        {message}
      </Text>
      <Button size="sm" variant="secondary" title="Try again" onPress={() => void onRetry()} />
    </HStack>
  )
}
