/*
 * Confirms an e-mail address on two screens, with `isEmailSent` in the wizard's draft choosing
 * between them: `AddressStep` sends a code and `CodeStep` checks it. The cooldown lives in
 * `EmailStep`, above both, so it keeps running when the screen changes. Both the first code and a
 * repeated one end in `onSent`, which prepares the draft for the new code.
 */
import { OTP_LENGTH, OtpField, ResendButton, useResendCooldown } from '@quorvex/features/signIn'
import { isValidEmail } from '@quorvex/frame/profileRules'
import { Announced } from '@quorvex/platform/Announced'
import { Field, Text } from '@quorvex/ui'
import { useState } from 'react'
import { StepPage, type StepProps } from './StepPage'
import { equalsIgnoreCase } from './useSaveProfile'
import { useStepWrite } from './useStepWrite'

/** Asks for the e-mail address, then for the code that was sent to it. */
export function EmailStep({ wizard }: StepProps) {
  const cooldown = useResendCooldown()
  const [isResent, setIsResent] = useState(false)
  // Runs after a code was sent. It empties the code field and drops the earlier confirmation, so
  // the address has to be confirmed with the new code.
  const onSent = () => {
    wizard.edit({ isEmailSent: true, emailCode: '', confirmedEmail: undefined })
    cooldown.start()
  }
  if (!wizard.draft.isEmailSent) return <AddressStep wizard={wizard} onSent={onSent} />
  return (
    <CodeStep
      wizard={wizard}
      cooldown={cooldown}
      isResent={isResent}
      onResent={() => {
        onSent()
        setIsResent(true)
      }}
    />
  )
}

function AddressStep({ wizard, onSent }: StepProps & { onSent: () => void }) {
  const { player, draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.email)
  const email = draft.email.trim()
  const isValid = isValidEmail(email)
  // An address confirmed earlier in the wizard comes before the one on the account, which counts
  // only if the player is verified.
  const confirmed = draft.confirmedEmail ?? (player.verified ? player.email : undefined)
  // Compared with the current text, so editing the address makes it unconfirmed and typing the old
  // one again restores it. A change of capitals alone needs no new code.
  const isConfirmed = equalsIgnoreCase(confirmed, email)
  // A confirmed address moves on without another code. One that is neither confirmed nor valid
  // does nothing, even when submitted from the keyboard.
  const submit = () => {
    if (isConfirmed) next()
    else if (isValid) write.mutate(email, { onSuccess: onSent })
  }
  return (
    <StepPage
      write={write}
      title="Your email"
      text={isConfirmed ? 'This address is confirmed.' : "We'll send a code to confirm it."}
      action={isConfirmed ? 'Continue' : 'Send code'}
      canContinue={isValid}
      onContinue={submit}
    >
      <Field
        aria-label="Email"
        placeholder="you@example.com"
        value={draft.email}
        onChangeText={typed => edit({ email: typed })}
        onSubmitEditing={submit}
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        keyboardType="email-address"
      />
    </StepPage>
  )
}

type CodeStepProps = StepProps & {
  /**
   * Passed in because the first code starts it before this screen is shown.
   */
  cooldown: ReturnType<typeof useResendCooldown>
  isResent: boolean
  onResent: () => void
}

function CodeStep({ wizard, cooldown, isResent, onResent }: CodeStepProps) {
  const { draft, edit, profile, next } = wizard
  // Trimmed as in `AddressStep`, so the code is checked against the same address it was sent to.
  const email = draft.email.trim()
  // Without a code, requests a new one.
  const write = useStepWrite(({ code }: { code?: string }) =>
    code ? profile.emailCode(email, code) : profile.email(email),
  )
  const isCodeComplete = draft.emailCode.length === OTP_LENGTH
  const finishStep = () => {
    // Leaves the code screen behind: a player who comes back to this step sees the address, marked
    // as confirmed, and can continue without a new code.
    edit({ isEmailSent: false, confirmedEmail: email })
    next()
  }
  const confirm = () =>
    isCodeComplete && write.mutate({ code: draft.emailCode }, { onSuccess: finishStep })
  return (
    <StepPage
      write={write}
      title="Check your email"
      text={`Enter the code we sent to ${draft.email}.`}
      canContinue={isCodeComplete}
      onContinue={confirm}
      below={
        <>
          <ResendButton
            title="Resend code"
            waitingTitle="Resend in"
            cooldown={cooldown}
            isSending={write.isPending}
            onPress={() => write.mutate({}, { onSuccess: onResent })}
          />
          {isResent && !write.isPending && (
            <Announced>
              <Text variant="caption" color="positive" align="center">
                New code sent.
              </Text>
            </Announced>
          )}
        </>
      }
    >
      <OtpField
        value={draft.emailCode}
        onChangeText={typed => {
          edit({ emailCode: typed })
          // Typing after a refusal clears the error and with it `refusedCode`, so the old refusal
          // doesn't stay beside the new input. A failed resend has no code in its variables, so it
          // marks none as refused.
          if (write.isError) write.reset()
        }}
        onSubmitEditing={confirm}
        refusedCode={write.isError ? write.variables.code : undefined}
        textStyle={{ textAlign: 'center', letterSpacing: 8 }}
      />
    </StepPage>
  )
}
