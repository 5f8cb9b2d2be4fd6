import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import type { Preflight } from './useCheckoutPreflight'

type LocationNeededProps = Pick<Preflight, 'locating' | 'askLocation'> & { reason: string }

export function LocationNeeded({ locating, askLocation, reason }: LocationNeededProps) {
  return (
    <Card>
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
