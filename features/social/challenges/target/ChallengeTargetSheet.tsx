/*
 * Lays a player search over the order ticket and hands the chosen opponent back to the ticket. The
 * parent owns `visible`; this component only asks for a change through `onClose`. A pick travels
 * from the picker to `onPick`, which receives just the id and the name, while the back button
 * closes without reporting anything.
 */
import type { ChallengeTarget } from '@quorvex/exchange/slip'
import { FadeInUp, HStack, Icon, Text, useBreakpoint, useTheme, VStack } from '@quorvex/ui'
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import { PlayerPicker } from './PlayerPicker'

type ChallengeTargetSheetProps = {
  visible: boolean
  onClose: () => void
  onPick: (target: ChallengeTarget) => void
  /** Aligns the content with the order ticket below. */
  contentStyle?: StyleProp<ViewStyle>
}

/** Covers the order ticket while the player chooses an opponent. */
export function ChallengeTargetSheet({
  visible,
  onClose,
  onPick,
  contentStyle,
}: ChallengeTargetSheetProps) {
  const { colors } = useTheme().theme
  const { isDesktopFull } = useBreakpoint()
  // Comes after the hooks, which have to run on each render. Returning null also unmounts the
  // picker, so its search text and filter are empty again at the next opening.
  if (!visible) return null
  return (
    <FadeInUp
      distance={12}
      style={[
        StyleSheet.absoluteFill,
        // On a wide desktop the ticket is in a side panel, elsewhere in a sheet with another background.
        { zIndex: 1, backgroundColor: isDesktopFull ? colors.surface : colors.raised },
      ]}
    >
      <VStack gap="md" flex={1} style={contentStyle}>
        <Pressable
          role="button"
          aria-label="Back to your order"
          hitSlop={8}
          onPress={onClose}
          style={{ alignSelf: 'flex-start' }}
        >
          <HStack gap="xs">
            <Icon name="chevron-left" size={16} color="textSecondary" />
            <Text variant="label" color="textSecondary">
              Your order
            </Text>
          </HStack>
        </Pressable>
        <VStack gap="xs">
          <Text variant="h3" role="heading" aria-level={2}>
            Challenge a player
          </Text>
          <Text variant="caption" color="textSecondary">
            Your price goes to them instead of onto the book. Only they can take it, and only before
            it expires.
          </Text>
        </VStack>
        <PlayerPicker
          onPick={({ playerId, name }) => {
            // The target is handed over before the sheet closes, so `onPick` doesn't have to close
            // it. The picker's avatar and reason are left out here.
            onPick({ player_id: playerId, name })
            onClose()
          }}
        />
      </VStack>
    </FadeInUp>
  )
}
