/*
 * Offers a button that starts a location lookup, and a notice for when that lookup fails. Both are
 * driven by the status from `useAddressFromLocation`, which the form owns and passes in, so
 * neither keeps state of its own.
 */
import { settingsOpenerFor, useLocationStore } from '@quorvex/exchange/location'
import { Announced } from '@quorvex/platform/Announced'
import { addressesAt } from '@quorvex/platform/location'
import { Button, HStack, Text } from '@quorvex/ui'
import type { useAddressFromLocation } from './useAddressFromLocation'

type Fill = ReturnType<typeof useAddressFromLocation>

type UseMyLocationProps = { status: Fill['status']; onPress: () => void }

export function UseMyLocation({ status, onPress }: UseMyLocationProps) {
  const isLocating = status === 'locating'
  // Without an address lookup on this platform, coordinates couldn't be turned into an address, so
  // there is no button.
  if (!addressesAt) return null
  return (
    <Button
      title={isLocating ? 'Locating…' : 'Use my location'}
      variant="link"
      size="sm"
      disabled={isLocating}
      aria-busy={isLocating}
      onPress={onPress}
    />
  )
}

/**
 * A status without an entry, such as 'idle' or 'filled', shows no notice.
 */
const FAILURES: Partial<Record<Fill['status'], string>> = {
  denied: 'Location is off for Quorvex. Turn it on in Settings, or just type your address below.',
  unavailable: 'We could not work out your address from your location. Type it below.',
}

export function LocationFillFailure({ status }: Pick<Fill, 'status'>) {
  // Stays above the early return, because hooks must run in the same order in every render.
  const openSettings = settingsOpenerFor(useLocationStore(({ problem }) => problem))
  const text = FAILURES[status]
  if (!text) return null
  return (
    <HStack gap="sm">
      <Announced style={{ flex: 1 }}>
        <Text variant="caption" color="textSecondary">
          {text}
        </Text>
      </Announced>
      {openSettings && (
        <Button
          title="Open settings"
          variant="link"
          size="sm"
          onPress={() => void openSettings()}
        />
      )}
    </HStack>
  )
}
