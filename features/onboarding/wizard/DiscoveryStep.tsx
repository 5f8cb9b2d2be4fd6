/*
 * Asks how the player found the app and offers a field for a referral code, both optional. The
 * answers are kept in the wizard's draft, and this step itself sends only the code. Without a code
 * it moves on at once; with one, it moves on after the code is accepted. A player who already has
 * a referral sees that instead of the field.
 */
import type { MyReferral } from '@quorvex/api'
import { useMyReferral } from '@quorvex/frame/player'
import { DISCOVERY_OPTIONS } from '@quorvex/frame/profileRules'
import { Chip, Field, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { rewardText } from './rewardText'
import { StepPage, type StepProps } from './StepPage'
import { useStepWrite } from './useStepWrite'

export function DiscoveryStep({ wizard }: StepProps) {
  const { draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.referralCode, 'reward')
  const { data: referral } = useMyReferral()
  // An existing referral wins over text left in the draft, so no second code is sent. Until one is
  // loaded, the typed code counts. Spaces alone count as no code.
  const code = referral ? '' : draft.referralCode.trim()
  // A refused code keeps the player on this step, but emptying the field lets them finish.
  const submit = () => (code ? write.mutate(code, { onSuccess: next }) : next())
  return (
    <StepPage
      write={write}
      title="How did you find us?"
      text="Optional — it helps us a ton."
      action="Finish"
      onContinue={submit}
    >
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        {DISCOVERY_OPTIONS.map(option => {
          // At most one option is chosen, and pressing it again clears the answer.
          const isChosen = option === draft.discovery
          return (
            <Chip
              key={option}
              label={option}
              selected={isChosen}
              onPress={() => edit({ discovery: isChosen ? undefined : option })}
            />
          )
        })}
      </HStack>
      {referral ? (
        <AppliedReferral referral={referral} />
      ) : (
        <Field
          label="REFERRAL CODE (OPTIONAL)"
          placeholder="Enter a code"
          value={draft.referralCode}
          onChangeText={typed => edit({ referralCode: typed })}
          onSubmitEditing={submit}
          autoCapitalize="characters"
          autoCorrect={false}
        />
      )}
    </StepPage>
  )
}

function AppliedReferral({ referral }: { referral: MyReferral }) {
  const { referral_code, referrer_username } = referral
  // The referrer's name can be missing, so the sentence also has a form without it.
  const origin = referrer_username
    ? `You were referred by ${referrer_username}.`
    : 'A referral code was applied when you signed up.'
  return (
    <VStack gap="sm">
      <Text variant="label" color="textSecondary">
        REFERRAL
      </Text>
      <HStack gap="sm" padding="md" radius="md" bordered background="surface">
        <Icon name="check" size={18} color="positive" />
        <Text variant="bodyMedium">{`${referral_code} applied`}</Text>
      </HStack>
      <Text variant="caption" color="textSecondary">
        {origin + (rewardText(referral) ? ' Verify your identity to unlock your reward.' : '')}
      </Text>
    </VStack>
  )
}
