/*
 * Renders the compact location status and hosts the sheet that a press opens. The shared location
 * store supplies the status and state names, and pillLook turns them into a label, a dot colour
 * and a screen-reader text. Mounting the pill also starts the quiet background check, so the
 * status can change without a press. Signed-out players see nothing.
 */
import { useApi } from '@quorvex/frame/session'
import { type ColorRole, Icon, radius, spacing, Text, useTheme } from '@quorvex/ui'
import { useState } from 'react'
import { Pressable, View } from 'react-native'
import { LocationPrimer } from './LocationPrimer'
import { type LocationState, useLocationStore } from './useLocationStore'
import { useQuietLocationCheck } from './useQuietLocationCheck'

/** Shows whether real-money trading is allowed at the player's location. A press opens the location check. */
export function LocationPill({ testID = 'location-pill' }: { testID?: string }) {
  const { authenticated } = useApi()
  const { colors } = useTheme().theme
  const { status, stateName, stateCode } = useLocationStore()
  const [isOpen, setIsOpen] = useState(false)
  // This has to stay above the early return: React needs the same hooks in the same order on each
  // render, also when the player signs in or out.
  useQuietLocationCheck()
  if (!authenticated) return null

  const { label, dot, accessibleLabel } = pillLook(status, stateName, stateCode)
  // During a check the pill can't be pressed, so it also drops its button role and its chevron.
  const isChecking = status === 'checking'
  return (
    <>
      <Pressable
        role={isChecking ? undefined : 'button'}
        testID={testID}
        aria-label={accessibleLabel}
        disabled={isChecking}
        onPress={() => setIsOpen(true)}
        style={({ pressed }) => ({
          flexDirection: 'row',
          alignItems: 'center',
          alignSelf: 'flex-start',
          gap: spacing.sm,
          height: 34,
          maxWidth: '100%',
          paddingHorizontal: spacing.md,
          borderRadius: radius.pill,
          backgroundColor: pressed ? colors.border : colors.surfaceMuted,
        })}
      >
        <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: colors[dot] }} />
        <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flexShrink: 1 }}>
          {label}
        </Text>
        {status !== 'allowed' && !isChecking && (
          <Icon name="chevron-right" size={14} color="textTertiary" />
        )}
      </Pressable>
      <LocationPrimer visible={isOpen} onClose={() => setIsOpen(false)} />
    </>
  )
}

type PillLook = { label: string; dot: ColorRole; accessibleLabel: string }

/**
 * The dot is the name of a theme colour, which the component looks up in the current theme. Empty
 * names count as missing because the fallbacks use ||.
 */
function pillLook(
  status: LocationState['status'],
  stateName: string | undefined,
  stateCode: string | undefined,
): PillLook {
  switch (status) {
    // With the name 'Colorado' the label is 'Colorado'; with only the code 'CO' it is 'CO'. The
    // accessible label leaves the code out and then says just 'Location confirmed'.
    case 'allowed':
      return {
        label: stateName || stateCode || 'Location confirmed',
        dot: 'positive',
        accessibleLabel: `Location confirmed${stateName ? `: ${stateName}` : ''}. Real-money trading available.`,
      }
    case 'blocked':
      return {
        label: stateName || 'Not available',
        dot: 'negative',
        accessibleLabel: `Real-money trading is not available in ${stateName || 'your location'}.`,
      }
    case 'unavailable':
      return {
        label: 'Location off',
        dot: 'warning',
        accessibleLabel: 'Location unavailable. Tap for help turning it on.',
      }
    case 'checking':
      return { label: 'Checking…', dot: 'textTertiary', accessibleLabel: 'Checking your location.' }
    // Covers 'unknown', the status before the first check and after a reset.
    default:
      return {
        label: 'Set location',
        dot: 'textTertiary',
        accessibleLabel: 'Location not set. Tap to confirm where you are trading from.',
      }
  }
}
