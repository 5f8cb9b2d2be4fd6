/*
 * Shows one of two steps on a single route, chosen by `isSent`. `RecoverScreen` owns what must
 * outlast a switch between them: the identifier, the typed passwords, the cooldown and the request
 * for a code. `RequestCodeStep` only displays that state, while `NewPasswordStep` also holds the
 * code and sends the new password. Success there leads to the sign-in page, not into the app, so
 * the player signs in with the new password.
 */
import { replaceFinishedPage, useInnerPage } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Field, Fieldset } from '@quorvex/ui'
import { useLocalSearchParams } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { OtpField } from '../fields/OtpField'
import { PasswordField } from '../fields/PasswordField'
import { PASSWORD_MIN_LENGTH, passwordProblem } from '../fields/passwords'
import { ResendButton } from '../fields/ResendButton'
import { useResendCooldown } from '../fields/useResendCooldown'
import { resetChannel } from '../identifiers'
import { useResetPassword, useSendResetCode } from '../passwordWrites'
import { useAuthBack } from '../useAuthBack'
import { AuthPage } from './AuthPage'

/** Resets a forgotten password in two steps: the player requests a code, then enters it with a new password. */
export function RecoverScreen() {
  // The sign-in screen passes along what was typed there. It is only the starting value, so later
  // edits don't touch the route.
  const params = useLocalSearchParams<{ identifier?: string }>()
  const [identifier, setIdentifier] = useState(params.identifier ?? '')
  const [isSent, setIsSent] = useState(false)
  const sendCode = useSendResetCode()
  const cooldown = useResendCooldown()
  // Kept here, so that the typed passwords survive if the player has to go back and request another code.
  const [newPasswords, setNewPasswords] = useState({ password: '', confirm: '' })
  const returnToRequest = () => setIsSent(false)
  // The second step has no route of its own, so the way out of it has to be registered here.
  useInnerPage(isSent, returnToRequest)

  // Used for the first code and for every resend, so a failed resend also returns to the first
  // step.
  const send = () =>
    sendCode.mutate(
      { identifier },
      {
        // The cooldown starts only once a request succeeds; after a failure the player can try
        // again at once. On a resend `isSent` is already true, so only the cooldown changes.
        onSuccess: () => {
          setIsSent(true)
          cooldown.start()
        },
        // The e-mail address or phone number may be wrong, so go back to the step where it can be changed.
        onError: returnToRequest,
      },
    )

  if (isSent) {
    return (
      <NewPasswordStep
        {...newPasswords}
        onChange={change => setNewPasswords(now => ({ ...now, ...change }))}
        resend={
          <ResendButton
            title="Send a new code"
            waitingTitle="Send a new code in"
            cooldown={cooldown}
            isSending={sendCode.isPending}
            onPress={send}
          />
        }
      />
    )
  }
  return (
    <RequestCodeStep
      identifier={identifier}
      onChange={text => {
        setIdentifier(text)
        // Removes the failure of the previous request as soon as the text changes, since it was
        // about the old text.
        if (sendCode.isError) sendCode.reset()
      }}
      isSending={sendCode.isPending}
      failure={sendCode.error}
      onSend={send}
    />
  )
}

type RequestCodeStepProps = {
  identifier: string
  onChange: (text: string) => void
  isSending: boolean
  failure: Error | null
  onSend: () => void
}

function RequestCodeStep({
  identifier,
  onChange,
  isSending,
  failure,
  onSend,
}: RequestCodeStepProps) {
  const back = useAuthBack()
  const name = identifier.trim()
  // Undefined both for an empty field and for a name that can't receive a code. `usernameError`
  // tells the two apart, so an untouched field shows no error.
  const channel = name ? resetChannel(name) : undefined
  const usernameError =
    name && !channel ? 'A username can’t receive a code — use your email or phone.' : undefined
  const canSend = channel !== undefined
  return (
    <AuthPage
      title={'Reset your\npassword'}
      subtitle="Enter the email address or phone number on your account and we’ll send you a code."
      onLeave={back}
    >
      <Fieldset isSending={isSending}>
        <Field
          label="Email or phone"
          placeholder="you@example.com"
          value={identifier}
          onChangeText={onChange}
          hint={channel && `We’ll send a code to that ${channel}.`}
          error={failure ? errorMessage(failure) : usernameError}
          autoFocus
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          returnKeyType="go"
          onSubmitEditing={() => canSend && onSend()}
        />
      </Fieldset>
      <Button
        title="Send me a code"
        size="lg"
        fullWidth
        loading={isSending}
        disabled={!canSend}
        onPress={onSend}
      />
    </AuthPage>
  )
}

type NewPasswords = { password: string; confirm: string }

/**
 * The passwords come from the parent and changes go back as partial updates, so editing one leaves
 * the other as it was.
 */
type NewPasswordStepProps = NewPasswords & {
  onChange: (change: Partial<NewPasswords>) => void
  resend: ReactNode
}

function NewPasswordStep({ password, confirm, onChange, resend }: NewPasswordStepProps) {
  // Local on purpose, unlike the passwords: returning to the first step unmounts this component
  // and drops the code, which a newly requested one would replace anyway.
  const [code, setCode] = useState('')
  const [isShown, setIsShown] = useState(false)
  const reset = useResetPassword()
  const { next } = useLocalSearchParams<{ next?: string }>()
  const back = useAuthBack()

  const isTooShort = password.length < PASSWORD_MIN_LENGTH
  // A problem found by `passwordProblem` takes precedence over the length. The length is reported
  // only once something is typed, so an empty field shows its hint and no error.
  const problem =
    passwordProblem(password) ??
    (password && isTooShort ? `Use at least ${PASSWORD_MIN_LENGTH} characters.` : undefined)
  // Silent while the confirmation is empty. With "abc" above and "abd" here the message appears.
  const mismatch = confirm && confirm !== password ? 'Those passwords don’t match.' : undefined
  // Compares the passwords itself instead of relying on `mismatch`, which is also undefined when
  // the confirmation is still empty.
  const canSubmit = code !== '' && password !== '' && !problem && confirm === password

  // Carries `next` along, so that the page the player wanted still opens after they sign in.
  const openSignIn = () => replaceFinishedPage({ pathname: '/(auth)/sign-in', params: { next } })
  const submit = () => {
    if (!canSubmit) return
    reset.mutate({ code, password, confirm }, { onSuccess: openSignIn })
  }
  // Wraps a setter so that typing in any of the three fields also clears the last refusal. That
  // removes the error text and, through `refusedCode`, the mark on the code.
  const edit = (setText: (text: string) => void) => (text: string) => {
    setText(text)
    if (reset.isError) reset.reset()
  }

  return (
    <AuthPage
      title={'Set a new\npassword'}
      subtitle="If that account exists, we’ve sent a code. Enter it below with your new password."
      onLeave={back}
    >
      <Fieldset isSending={reset.isPending} gap="lg">
        <OtpField
          label="Code"
          value={code}
          onChangeText={edit(setCode)}
          refusedCode={reset.isError ? reset.variables.code : undefined}
        />
        <PasswordField
          label="New password"
          value={password}
          onChangeText={edit(text => onChange({ password: text }))}
          hint={`At least ${PASSWORD_MIN_LENGTH} characters.`}
          error={problem}
          autoComplete="new-password"
          isShown={isShown}
          onToggle={() => setIsShown(!isShown)}
        />
        <PasswordField
          label="Confirm new password"
          value={confirm}
          onChangeText={edit(text => onChange({ confirm: text }))}
          error={reset.error ? errorMessage(reset.error) : mismatch}
          autoComplete="new-password"
          isShown={isShown}
          returnKeyType="go"
          onSubmitEditing={submit}
        />
      </Fieldset>
      <Button
        title="Set new password"
        size="lg"
        fullWidth
        loading={reset.isPending}
        disabled={!canSubmit}
        onPress={submit}
      />
      {resend}
    </AuthPage>
  )
}
