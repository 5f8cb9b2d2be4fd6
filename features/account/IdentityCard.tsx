/*
 * Shows whether the player's identity is verified and offers the next step towards it. The
 * verification status picks the badge, while status and age together pick the explanation and
 * decide whether there is a button.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { isOnboardingComplete, isUnderMinAge, MIN_AGE } from '@quorvex/frame/profileRules'
import { Badge, type BadgeProps, Button, HStack, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { Note, Section } from './Section'

/**
 * Holds only the statuses that differ from the default badge. For another status the lookup gives
 * undefined, and spreading that leaves "Not verified" in place.
 */
const STATUS: Partial<Record<string, BadgeProps>> = {
  verified: { label: 'Verified', tone: 'positive' },
  failed: { label: 'Failed', tone: 'negative' },
}

export function IdentityCard({ player }: { player: CurrentPlayer }) {
  const { vouched_status: status = 'unverified' } = player
  const isVerified = status === 'verified'
  const isTooYoung = isUnderMinAge(player.dob)
  // Decides where the button leads: to the wallet if the profile is complete, otherwise to the
  // form for the missing details.
  const isComplete = isOnboardingComplete(player)
  return (
    <Section title="Identity">
      <HStack align="flex-start">
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">Identity verification</Text>
          <Note text={explanation(isVerified, isTooYoung)} />
        </VStack>
        <Badge size="sm" label="Not verified" tone="warning" {...STATUS[status]} />
      </HStack>
      {!isVerified && !isTooYoung && (
        <Button
          title={status === 'failed' ? 'Try verification again' : 'Verify my identity'}
          fullWidth
          onPress={() => router.push(isComplete ? '/wallet' : '/(onboarding)/profile')}
        />
      )}
      {!isComplete && (
        <Note text="Add your name and date of birth first — verification checks against them." />
      )}
    </Section>
  )
}

/**
 * Being verified is tested first, so it outweighs the age check.
 */
function explanation(isVerified: boolean, isTooYoung: boolean): string {
  if (isVerified) return 'Verified — deposits and payouts are open.'
  return isTooYoung
    ? `You need to be ${MIN_AGE} to verify. Everything else on your account works.`
    : 'Required before you can deposit or withdraw.'
}
