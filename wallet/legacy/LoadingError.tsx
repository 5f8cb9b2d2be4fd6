import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, View } from '@quorvex/wallet/kit'

type LoadingErrorProps = { text?: string; onRetry: () => void }

/**
 * Shows a loading error with a button to try again. By default, it is about the catalogue item that every
 * deposit needs.
 */
export function LoadingError({
  text = 'Unable to load deposit information',
  onRetry,
}: LoadingErrorProps) {
  return (
    <View gap="sm" style={{ alignItems: 'center' }}>
      <Announced urgent>
        <Text color="error" center>
          {text}
        </Text>
      </Announced>
      <Button variant="outline" size="sm" onPress={onRetry} style={{ alignSelf: 'center' }}>
        Try again
      </Button>
    </View>
  )
}
