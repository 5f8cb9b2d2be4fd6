import { locationHelp, settingsFor } from '@quorvex/exchange/location'
import { useOnForeground } from '@quorvex/frame/queries'
import { location as device } from '@quorvex/platform/location'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import type { Preflight } from './useCheckoutPreflight'

type LocationNeededProps = Pick<Preflight, 'location' | 'locating' | 'askLocation'> & {
  reason: string
}

export function LocationNeeded({ location, locating, askLocation, reason }: LocationNeededProps) {
  const problem = location?.problem
  const lookAgain = async () => {
    // Whoever hasn't allowed it in the settings is not asked again.
    if (problem && (await device.permission()) === 'granted') await askLocation()
  }
  useOnForeground(() => void lookAgain())
  if (location?.coordinates) return null

  const { summary, steps, canPrompt } = locationHelp(problem)
  const openSettings = settingsFor(problem)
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
          title={locating ? 'Checking…' : canPrompt ? 'Allow' : 'Check again'}
          size="sm"
          variant="secondary"
          disabled={locating}
          onPress={() => void askLocation()}
        />
      </HStack>
      {problem && problem !== 'permission_denied' && (
        <VStack gap="xs" role="status">
          <Text variant="caption" color="warning">
            {summary}
          </Text>
          {openSettings ? (
            <Button
              title="Open settings"
              size="sm"
              style={{ alignSelf: 'flex-start' }}
              onPress={() => void openSettings()}
            />
          ) : (
            <Text variant="caption" color="textSecondary">
              {steps.join(' ')}
            </Text>
          )}
        </VStack>
      )}
    </Card>
  )
}
