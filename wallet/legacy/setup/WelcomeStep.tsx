/*
 * Asks the player to accept the wallet terms before the setup goes on. Ticking the box enables the
 * button, which passes `onAgree` to `attempt`, and this supplies the busy label and the error
 * shown under the box. If the terms are already accepted, a finished step takes the place of the
 * form.
 */
import { Announced } from '@quorvex/platform/Announced'
import { SITE_ORIGIN } from '@quorvex/settings'
import { Button, OutsideLink, Text, View } from '@quorvex/wallet/kit'
import { CheckRow } from '@quorvex/wallet/money'
import { useState } from 'react'
import { StepDone, StepFrame, StepHeading } from './StepFrame'
import { useAttempt } from './useAttempt'

/**
 * Each text is also its React key, so no two may be equal.
 */
const POINTS = [
  'Deposits and withdrawals are subject to daily and weekly limits',
  'Transaction fees may apply depending on your payment method',
  'Your wallet PIN cannot be reset — keep it safe',
]

type WelcomeStepProps = {
  agreedToTerms: boolean
  /**
   * Has to reject when accepting fails, so that the error can be shown here. Moving to the next
   * step is up to the parent.
   */
  onAgree: () => Promise<void>
  onContinue: () => void
}

export function WelcomeStep({ agreedToTerms, onAgree, onContinue }: WelcomeStepProps) {
  // Only local, and not saved anywhere. It survives a failed attempt, so the player can press the
  // button again at once, but not leaving the step.
  const [hasTicked, setHasTicked] = useState(false)
  const { isBusy, error, attempt } = useAttempt('Failed to accept terms')
  if (agreedToTerms) return <StepDone title="Terms Accepted" onContinue={onContinue} />

  // The button needs the tick and no running attempt, which prevents a second request while the
  // first is under way.
  return (
    <StepFrame
      footer={
        <Button fullWidth disabled={!hasTicked || isBusy} onPress={() => attempt(onAgree)}>
          {isBusy ? 'Accepting...' : 'Accept & Continue'}
        </Button>
      }
    >
      <StepHeading
        title="Welcome to Your Wallet!"
        text="Manage deposits, withdrawals, and payment methods all in one place."
      />
      <View variant="card" padding="md" gap="sm" bordered shadow="sm">
        <Text semibold>Before we get started</Text>
        <Text color="secondary">
          Please review and agree to the Quorvex wallet terms and conditions. By using the wallet,
          you agree to our policies regarding deposits, withdrawals, transaction fees, and
          responsible gaming practices.
        </Text>
        <OutsideLink
          href={`${SITE_ORIGIN}/wallet-terms-of-use`}
          text="View Wallet Terms of Use"
          style={{ textDecorationLine: 'underline' }}
        />
        {POINTS.map(point => (
          <View key={point} gap="xs" style={{ flexDirection: 'row' }}>
            <Text color="tertiary">•</Text>
            <Text color="secondary" style={{ flex: 1 }}>
              {point}
            </Text>
          </View>
        ))}
      </View>
      <CheckRow
        label="I have read and agree to the wallet terms and conditions"
        checked={hasTicked}
        onChange={setHasTicked}
      />
      {error && (
        <Announced urgent>
          <Text color="error" center>
            {error}
          </Text>
        </Announced>
      )}
    </StepFrame>
  )
}
