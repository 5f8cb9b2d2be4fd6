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
  // Whoever only said no to the question is simply asked again.
  const needsHelp = problem !== undefined && problem !== 'permission_denied'
  const ask = (
    <Button
      title={locating ? 'Checking…' : canPrompt ? 'Allow' : 'Check again'}
      size="sm"
      variant="secondary"
      disabled={locating}
      onPress={() => void askLocation()}
    />
  )
  return (
    <Card gap="md">
      <HStack>
        <Icon name="compass" color="textSecondary" />
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">Location needed</Text>
          <Text variant="caption" color="textSecondary">
            {reason}
          </Text>
        </VStack>
        {!needsHelp && ask}
      </HStack>
      {needsHelp && (
        <>
          <VStack gap="xs" role="status">
            <Text variant="caption" color="warning">
              {summary}
            </Text>
            <Text variant="caption" color="textSecondary">
              {steps.join(' ')}
            </Text>
          </VStack>
          <HStack gap="sm">
            {openSettings && (
              <Button title="Open settings" size="sm" onPress={() => void openSettings()} />
            )}
            {ask}
          </HStack>
        </>
      )}
    </Card>
  )
}
