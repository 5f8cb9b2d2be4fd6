/*
 * Takes the code sent to the player's phone, verifies it and leads on: a new player to the
 * profile, others to the `next` path. The number lives in the `useAuthFlow` store and the typed
 * code in local state, while one mutation verifies and another sends a new code. A resend is
 * barred while a code is being verified.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { Button } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { AuthPage } from './AuthPage'
import { useAuthFlow } from './authFlow'
import { formatPhone } from './identifiers'
import { safeNextPath } from './nextPath'
import { OTP_LENGTH, OtpField } from './OtpField'
import { useResendCode, useVerifyCode } from './phoneCode'
import { ResendButton } from './ResendButton'
import { useAuthBack } from './useAuthBack'
import { useResendCooldown } from './useResendCooldown'

export function VerifyScreen() {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const phone = useAuthFlow(flow => flow.phone)
  const [code, setCode] = useState('')
  const verify = useVerifyCode()
  const resend = useResendCode()
  const cooldown = useResendCooldown()
  const back = useAuthBack()

  // The code comes as an argument because `onComplete` may fire before a render has brought `code`
  // up to date.
  const submit = (typed: string) => {
    // The completed field and the button both end up here, so a press during a running check must
    // not send the code twice.
    if (typed.length !== OTP_LENGTH || verify.isPending) return
    verify.mutate({ code: typed }, { onSuccess: goOn })
  }
  const goOn = () => {
    // Read from the store at the moment of success, as a value from an earlier render could be
    // outdated.
    if (!useAuthFlow.getState().isNewPlayer) return router.dismissTo(safeNextPath(next))
    // Replacing this screen keeps "back" on the profile from returning to a code that is used up.
    router.replace({ pathname: '/(onboarding)/profile', params: { next } })
  }
  const sendAgain = () => {
    setCode('')
    // Clears the last failure, which would otherwise still stand under the emptied field.
    verify.reset()
    // The cooldown starts only on success, so a failed resend can be tried again at once.
    resend.mutate(undefined, { onSuccess: cooldown.start })
  }

  return (
    <AuthPage
      title="Enter the code"
      subtitle={`Sent to ${phone ? formatPhone(phone) : 'your phone'}.`}
      // A reloaded page has forgotten the number: it has to be typed again.
      onLeave={phone ? back : () => router.replace('/(auth)/phone')}
    >
      <OtpField
        value={code}
        onChangeText={setCode}
        onComplete={submit}
        error={verify.error ? errorMessage(verify.error) : undefined}
      />
      <Button
        title={verify.isPending ? 'Verifying…' : 'Verify'}
        size="lg"
        fullWidth
        loading={verify.isPending}
        disabled={code.length !== OTP_LENGTH}
        onPress={() => submit(code)}
      />
      <ResendButton
        title="Resend code"
        waitingTitle="Resend in"
        cooldown={cooldown}
        isSending={resend.isPending}
        disabled={!phone || verify.isPending}
        onPress={sendAgain}
      />
    </AuthPage>
  )
}
