/*
 * Gets the player's agreement to the wallet terms and records it before calling `onAgreed`. The
 * tick is local state that enables the form's submit. Submitting starts the write, whose pending
 * and error states feed the form directly, so there is no separate error state to keep in step.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { openWebPage } from '@quorvex/platform/links'
import { SITE_ORIGIN } from '@quorvex/settings'
import { Button, Card, HStack, Icon, type IconName, Text } from '@quorvex/ui'
import { useWalletSettings } from '@quorvex/wallet/core'
import { useState } from 'react'
import { CheckRow } from '../CheckRow'
import { StepHeading } from '../StepHeading'
import { SubmitForm } from '../SubmitForm'
import { ViewPage } from '../ViewPage'

/**
 * Without `onCancel` the form gets no secondary action, so "Not right now" doesn't appear.
 */
type TermsStepProps = { onAgreed: () => void; onCancel?: () => void }

export function TermsStep({ onAgreed, onCancel }: TermsStepProps) {
  const { agreeToTerms, refreshSettings } = useWalletSettings()
  // Starts unticked on each mount, so a player who leaves before agreeing has to tick it again.
  const [hasTicked, setHasTicked] = useState(false)
  // The write takes no variables, which is why `mutate` gets `undefined` first: its callbacks are
  // the second argument. `onAgreed` is passed there as the success callback, while the refresh
  // after a failure belongs to the write itself.
  const agreement = useWrite({
    mutationFn: () => agreeToTerms(),
    shownIn: 'at your wallet',
    // The agreement may have been recorded despite the error. With the new settings, the next step opens.
    onError: refreshSettings,
    meta: { silent: 'here', errorTitle: 'We could not record your agreement' },
  })

  return (
    <ViewPage>
      <SubmitForm
        error={
          agreement.error
            ? errorMessage(agreement.error, 'We could not record your agreement. Try again.')
            : undefined
        }
        action="Agree and continue"
        loading={agreement.isPending}
        disabled={!hasTicked}
        onSubmit={() => agreement.mutate(undefined, { onSuccess: onAgreed })}
        secondaryAction={onCancel && { label: 'Not right now', onPress: onCancel }}
      >
        <StepHeading
          title="Your wallet"
          text="Before you add money or link an account, have a read of how the wallet works."
        />
        <Card gap="md">
          <Point icon="info" text="Deposits and withdrawals have daily and weekly limits." />
          <Point icon="info" text="Some payment methods charge a fee." />
          <Point
            icon="triangle-alert"
            text="Your wallet PIN cannot be reset — keep it somewhere safe."
            isWarning
          />
        </Card>
        <Button
          title="Read the wallet terms of use"
          variant="link"
          rightIcon="external-link"
          onPress={() => void openWebPage(`${SITE_ORIGIN}/wallet-terms-of-use`)}
        />
        <CheckRow
          label="I have read and agree to the wallet terms and conditions"
          checked={hasTicked}
          onChange={setHasTicked}
        />
      </SubmitForm>
    </ViewPage>
  )
}

type PointProps = { icon: IconName; text: string; isWarning?: boolean }

/**
 * `isWarning` changes the icon's colour and the text variant together, but not the icon, which the
 * caller picks. The text takes the rest of the row, so long sentences wrap beside the icon.
 */
function Point({ icon, text, isWarning = false }: PointProps) {
  return (
    <HStack align="flex-start">
      <Icon name={icon} size={20} color={isWarning ? 'warning' : 'textSecondary'} />
      <Text variant={isWarning ? 'bodyMedium' : 'body'} style={{ flex: 1 }}>
        {text}
      </Text>
    </HStack>
  )
}
