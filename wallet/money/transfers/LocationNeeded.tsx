import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import type { Preflight } from './useCheckoutPreflight'

type LocationNeededProps = Pick<Preflight, 'location' | 'locating' | 'askLocation'> & {
  reason: string
}

export function LocationNeeded({ location, locating, askLocation, reason }: LocationNeededProps) {
  if (location?.coordinates) return null
  return (
    <Card gap="sm">
      <HStack>
        <Icon name="compass" color="textSecondary" />
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">Location needed</Text>
          <Text variant="caption" color="textSecondary">
            {reason}
          </Text>
        </VStack>
        <Button
          title={locating ? 'Checking…' : 'Allow'}
          size="sm"
          variant="secondary"
          disabled={locating}
          onPress={() => void askLocation()}
        />
      </HStack>
    </Card>
  )
}
