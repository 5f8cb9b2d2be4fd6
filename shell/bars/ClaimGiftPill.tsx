/*
 * Turns the player's referral data into a shortcut to the claim page, for the app bar and the
 * sidebar alike.
 */
import { useMyReferral } from '@quorvex/frame/player'
import { Icon, radius, spacing, Text, tapFeedback, useTheme, withAlpha } from '@quorvex/ui'
import { router } from 'expo-router'
import { Pressable } from 'react-native'

/** Visible only while the player has a referral reward to claim. */
export function ClaimGiftPill() {
  const { colors } = useTheme().theme
  const { data: referral } = useMyReferral()
  // Missing data ends here as well, so the pill doesn't flash up before the referral has loaded.
  // Hooks belong above this line.
  if (!referral?.claimable) return null

  const claim = () => {
    tapFeedback()
    router.push('/claim-reward')
  }
  // The style is a function of the press, so the tint doubles from 0.12 to 0.24 without any state.
  return (
    <Pressable
      role="button"
      aria-label="You have a referral reward to claim"
      onPress={claim}
      style={({ pressed }) => ({
        flexDirection: 'row',
        alignItems: 'center',
        gap: spacing.xs,
        height: 34,
        paddingHorizontal: spacing.md,
        borderRadius: radius.pill,
        backgroundColor: withAlpha(colors.primary, pressed ? 0.24 : 0.12),
      })}
    >
      <Icon name="hand-coins" size={16} color="primary" />
      <Text variant="caption" color="primary" bold>
        Claim
      </Text>
    </Pressable>
  )
}
