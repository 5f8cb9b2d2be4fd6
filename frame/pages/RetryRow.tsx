import { Button, HStack, Text } from '@quorvex/ui'

export type RetryRowProps = { message: string; onRetry: () => unknown }

/** An error message with a button that tries again. */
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
