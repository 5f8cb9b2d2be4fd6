import { Announced } from '@quorvex/platform/Announced'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { BulletPoints } from '../BulletPoints'
import { StepHeading } from '../StepHeading'
import { ViewPage } from '../ViewPage'

type VerificationIntroProps = {
  /** Whether the service has created the placeholder account with which a link starts. */
  canLink: boolean
  /** Set if that account is still missing after a refetch. */
  onRetry?: () => void
  hasLinkInReview: boolean
  onLink: () => void
  onVerifyByPhoto: () => void
  onCancel?: () => void
}

export function VerificationIntro({
  canLink,
  onRetry,
  hasLinkInReview,
  onLink,
  onVerifyByPhoto,
  onCancel,
}: VerificationIntroProps) {
  return (
    <ViewPage>
      <VStack gap="lg" paddingY="lg">
        <StepHeading
          icon="wallet"
          title="Set up your wallet"
          text="Link the bank account you want to get paid into. It takes about a minute, and it opens up deposits, withdrawals and real-money play."
        />
        <BulletPoints
          points={[
            ['lock', 'Your details go to your bank, not to us — we never see your login.'],
            ['zap', 'Withdrawals land in this account, usually within minutes.'],
            ['check', 'Most people are done in under a minute.'],
          ]}
        />
        {hasLinkInReview && <LinkInReview />}
        <VStack gap="sm">
          <Button
            title={canLink ? 'Link a bank account' : 'Preparing…'}
            fullWidth
            disabled={!canLink}
            onPress={onLink}
          />
          {onRetry && (
            <VStack gap="none" align="center">
              <Announced>
                <Text variant="caption" color="textSecondary" align="center">
                  We could not reach your bank-linking service just now. Try again in a moment, or
                  verify a different way.
                </Text>
              </Announced>
              <Button title="Try again" variant="link" onPress={onRetry} />
            </VStack>
          )}
          <Button
            title="Verify a different way"
            variant="secondary"
            fullWidth
            onPress={onVerifyByPhoto}
          />
          {onCancel && (
            <Button title="Not right now" variant="ghost" fullWidth onPress={onCancel} />
          )}
        </VStack>
        <Text variant="caption" color="textSecondary" align="center">
          You can keep playing with promo bucks either way.
        </Text>
      </VStack>
    </ViewPage>
  )
}

function LinkInReview() {
  return (
    <Card tone="sunken">
      <HStack align="flex-start">
        <Icon name="info" size={20} color="textSecondary" />
        <VStack gap="xs" flex={1}>
          <Text variant="label">Linked an account already?</Text>
          <Text variant="caption" color="textSecondary">
            An earlier link is still being reviewed. You can link again — a successful link clears
            it.
          </Text>
        </VStack>
      </HStack>
    </Card>
  )
}
