import type { CurrentPlayer } from '@quorvex/api'
import {
  afterCheck,
  isOnboardingComplete,
  isUnderMinAge,
  MIN_AGE,
} from '@quorvex/frame/profileRules'
import { Badge, Button, HStack, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { Note, Section } from './Section'

const FIRST_CHECK = { actionLabel: 'Verify my identity', route: '/wallet' } as const

const NOT_VERIFIED = { label: 'Not verified', tone: 'warning' } as const
const STATUS = {
  verified: { label: 'Verified', tone: 'positive' },
  failed: { label: 'Failed', tone: 'negative' },
  unverified: NOT_VERIFIED,
  review: { label: 'Being checked', tone: 'warning' },
} as const

export function IdentityCard({ player }: { player: CurrentPlayer }) {
  const { vouched_status: status = 'unverified' } = player
  const isVerified = status === 'verified'
  const { actionLabel, route } = afterCheck(player) ?? FIRST_CHECK
  const isTooYoung = isUnderMinAge(player.dob)
  const isComplete = isOnboardingComplete(player)
  return (
    <Section title="Identity">
      <HStack align="flex-start">
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">Identity verification</Text>
          <Note text={explanation(isVerified, isTooYoung)} />
        </VStack>
        {/* A check under way has a status of its own, and counts as not verified. */}
        <Badge size="sm" {...(STATUS[status] ?? NOT_VERIFIED)} />
      </HStack>
      {!isVerified && !isTooYoung && (
        <Button
          title={actionLabel}
          fullWidth
          onPress={() => router.push(isComplete ? route : '/(onboarding)/profile')}
        />
      )}
      {!isComplete && (
        <Note text="Add your name and date of birth first — verification checks against them." />
      )}
    </Section>
  )
}

function explanation(isVerified: boolean, isTooYoung: boolean): string {
  if (isVerified) return 'Verified — deposits and payouts are open.'
  return isTooYoung
    ? `You need to be ${MIN_AGE} to verify. Everything else on your account works.`
    : 'Required before you can deposit or withdraw.'
}
