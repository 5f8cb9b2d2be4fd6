/*
 * Shows a card that links to the profile form, or nothing at all. An incomplete profile takes
 * precedence over a missing password, and the same flag picks both the title and the text below
 * it.
 */
import { useMe } from '@quorvex/frame/player'
import { isOnboardingComplete } from '@quorvex/frame/profileRules'
import { Card, HStack, Icon, Text, useTheme, VStack } from '@quorvex/ui'

/** Reminds the player to complete their profile or to add a password. */
export function SetupCard() {
  const { colors } = useTheme().theme
  const { data: player } = useMe()
  const isComplete = isOnboardingComplete(player)
  // Nothing shows until the player is known. Past this line a complete profile implies a missing
  // password, so `isComplete` alone can choose the wording.
  if (!player || (isComplete && !player.no_password)) return null
  return (
    <Card tone="accent" accentColor={colors.warning} href="/(onboarding)/profile">
      <HStack>
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">{isComplete ? 'Add a password' : 'Finish setting up'}</Text>
          <Text variant="caption" color="textSecondary">
            {isComplete
              ? 'Sign in without waiting for a text message.'
              : 'Add your details to unlock deposits and payouts.'}
          </Text>
        </VStack>
        <HStack gap="xs">
          <Text variant="bodyMedium" color="link">
            Continue
          </Text>
          <Icon name="arrow-right" size={16} color="link" />
        </HStack>
      </HStack>
    </Card>
  )
}
