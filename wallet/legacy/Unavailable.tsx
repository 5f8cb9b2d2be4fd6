import { Announced } from '@quorvex/platform/Announced'
import { Button, Text, View } from '@quorvex/wallet/kit'

type UnavailableProps = { text?: string; onRetry: () => void }

/** By default for the item that a deposit buys: without it no deposit can be prepared. */
export function Unavailable({
  text = 'Unable to load deposit information',
  onRetry,
}: UnavailableProps) {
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
