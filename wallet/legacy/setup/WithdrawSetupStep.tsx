/*
 * Offers to link a bank account for withdrawals, and shows either the offer, the link form or a
 * finished step. `show` switches between offer and form and reports whether swiping is allowed. A
 * successful link refreshes the accounts and then hands over to the parent.
 */
import { useWallet } from '@quorvex/wallet/core'
import { Button, Text, toast, View } from '@quorvex/wallet/kit'
import { placeholderOf } from '@quorvex/wallet/money'
import { useState } from 'react'
import { LinkAccountForm } from '../adding/LinkAccountForm'
import { BackButton, SmallButton, StepDone, StepFrame, StepHeading } from './StepFrame'

type WithdrawSetupStepProps = {
  hasAchAccount: boolean
  onComplete: () => void
  onContinue: () => void
  onSkip?: () => void
  onSwipeEnabledChange?: (isEnabled: boolean) => void
}

export function WithdrawSetupStep({
  hasAchAccount,
  onComplete,
  onContinue,
  onSkip,
  onSwipeEnabledChange,
}: WithdrawSetupStepProps) {
  const { accounts, refreshAccounts } = useWallet()
  const [isLinking, setIsLinking] = useState(false)
  const placeholder = placeholderOf(accounts)
  // Changes the form and the swipe setting together, so that they cannot disagree.
  const show = (form: 'choice' | 'link') => {
    setIsLinking(form === 'link')
    onSwipeEnabledChange?.(form === 'choice')
  }

  // Not while the form is open, which shows the result of the link.
  if (hasAchAccount && !isLinking) {
    return (
      <StepDone
        title="Withdrawals Ready"
        text="You have an ACH account set up for withdrawals."
        onContinue={onContinue}
      />
    )
  }
  // Linking needs a placeholder account to work on. Without one the offer appears, and its link
  // button is hidden too.
  if (isLinking && placeholder) {
    // Leaves `isLinking` on, so the finished step does not flash up when the refresh sets
    // `hasAchAccount`. The parent moves on in `onComplete`.
    const finish = async () => {
      await refreshAccounts()
      toast.success('Account linked')
      onComplete()
    }
    return (
      <StepFrame>
        <BackButton onPress={() => show('choice')} />
        <LinkAccountForm
          placeholderAccount={placeholder}
          onComplete={() => void finish()}
          onCancel={() => show('choice')}
        />
      </StepFrame>
    )
  }
  return (
    <StepFrame
      footer={
        <>
          {placeholder && (
            <Button fullWidth onPress={() => show('link')}>
              Link via Plaid
            </Button>
          )}
          {onSkip && <SmallButton title="Skip for Now" onPress={onSkip} />}
        </>
      }
    >
      <StepHeading
        title="Set Up Withdrawals"
        text="To withdraw funds, link your bank account via Plaid."
      />
      <View variant="card" padding="md" bordered shadow="sm">
        <Text>
          Link your bank securely with Plaid in seconds — no routing or account numbers needed.
        </Text>
      </View>
    </StepFrame>
  )
}
