/*
 * Asks for the device's location when a transfer needs it. The button runs `askLocation`; a result
 * without coordinates opens `LocationPrimer`, and closing that can ask once more, depending on the
 * status in the location store.
 */
import { LocationPrimer, useLocationStore } from '@quorvex/exchange/location'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { Preflight } from './useCheckoutPreflight'

type LocationNeededProps = Pick<Preflight, 'locating' | 'askLocation'> & { reason: string }

export function LocationNeeded({ locating, askLocation, reason }: LocationNeededProps) {
  const [isHelpOpen, setIsHelpOpen] = useState(false)
  const allow = async () => {
    const found = await askLocation()
    // No result ends here without a message, and coordinates need no help. Just a result that
    // lacks them goes on to the primer.
    if (!found || found.coordinates) return
    // If the system doesn't show its prompt again, `LocationPrimer` leads the player to its settings.
    await useLocationStore.getState().resolveIfGranted()
    setIsHelpOpen(true)
  }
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
          onPress={() => void allow()}
        />
      </HStack>
      <LocationPrimer
        visible={isHelpOpen}
        onClose={() => {
          setIsHelpOpen(false)
          // Not after "Not now", because the system might show its prompt then.
          const { status } = useLocationStore.getState()
          // The status is read from the store on closing, not from a render, so a change made
          // while the primer was open counts.
          if (status === 'allowed' || status === 'blocked') void askLocation()
        }}
      />
    </Card>
  )
}
