import { OTP_LENGTH, OtpField, ResendButton, useResendCooldown } from '@quorvex/features/signIn'
import { isValidEmail } from '@quorvex/frame/profileRules'
import { Field, Text } from '@quorvex/ui'
import { useState } from 'react'
import { StepPage, type StepProps } from './StepPage'
import { useSaveProfile } from './useSaveProfile'

/** First the address, then the code that was mailed to it. */
export function EmailStep({ wizard }: StepProps) {
  const { draft, edit, save, isBusy, next } = wizard
  const profile = useSaveProfile()
  const cooldown = useResendCooldown()
  const [isResent, setIsResent] = useState(false)

  const sendCode = (then?: () => void) =>
    save(
      () => profile.email(draft.email.trim()),
      () => {
        edit({ isEmailSent: true, emailCode: '' })
        cooldown.start()
        then?.()
      },
    )

  if (!draft.isEmailSent) {
    const isValid = isValidEmail(draft.email)
    const goOn = () => isValid && sendCode()
    return (
      <StepPage
        wizard={wizard}
        title="Your email"
        text="We'll send a code to confirm it."
        action="Send code"
        canContinue={isValid}
        onContinue={goOn}
      >
        <Field
          aria-label="Email"
          placeholder="you@example.com"
          value={draft.email}
          onChangeText={typed => edit({ email: typed })}
          onSubmitEditing={goOn}
          autoFocus
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          keyboardType="email-address"
        />
      </StepPage>
    )
  }

  const isWhole = draft.emailCode.length === OTP_LENGTH
  const confirm = () =>
    isWhole &&
    save(
      () => profile.emailCode(draft.email.trim(), draft.emailCode),
      () => {
        edit({ isEmailSent: false })
        next()
      },
    )
  return (
    <StepPage
      wizard={wizard}
      title="Check your email"
      text={`Enter the code we sent to ${draft.email}.`}
      canContinue={isWhole}
      onContinue={confirm}
    >
      <OtpField
        value={draft.emailCode}
        onChangeText={typed => edit({ emailCode: typed })}
        onSubmitEditing={confirm}
        textStyle={{ textAlign: 'center', letterSpacing: 8 }}
      />
      <ResendButton
        title="Resend code"
        waitingTitle="Resend in"
        cooldown={cooldown}
        isSending={isBusy}
        onPress={() => sendCode(() => setIsResent(true))}
      />
      {isResent && !isBusy && (
        <Text variant="caption" color="positive" align="center">
          New code sent.
        </Text>
      )}
    </StepPage>
  )
}
