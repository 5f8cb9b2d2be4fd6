/*
 * Checks the texted code for the phone number held in `useAuthFlow` and then leaves the form. A
 * complete code is submitted without pressing the button. Known players return to the app, while
 * new ones go to the profile form first.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { backNavigation } from '@quorvex/platform/backNavigation'
import { Button, Fieldset, UncoveredView } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { useAuthFlow } from '../authFlow'
import { OTP_LENGTH, OtpField } from '../fields/OtpField'
import { ResendButton } from '../fields/ResendButton'
import { useResendCooldown } from '../fields/useResendCooldown'
import { formatPhone } from '../identifiers'
import { useResendCode, useVerifyCode } from '../phoneCode'
import { useAuthBack } from '../useAuthBack'
import { useReturnToApp } from '../useReturnToApp'
import { AuthPage } from './AuthPage'

export function VerifyScreen() {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const phone = useAuthFlow(flow => flow.phone)
  const [code, setCode] = useState('')
  const verify = useVerifyCode()
  const resend = useResendCode()
  const cooldown = useResendCooldown()
  const back = useAuthBack()
  const returnToApp = useReturnToApp()

  // Takes the code as an argument because `onComplete` supplies it directly, whereas `code` is the
  // value from the last render. Codes of any other length are ignored.
  const submit = (typed: string) => {
    if (typed.length === OTP_LENGTH) verify.mutate({ code: typed }, { onSuccess: continueToApp })
  }
  const continueToApp = () => {
    backNavigation.skipPreviousPage()
    // Read from the store at this moment, not from a value captured by an earlier render. New
    // players take `next` with them to the profile form.
    if (!useAuthFlow.getState().isNewPlayer) return returnToApp()
    router.replace({ pathname: '/(onboarding)/profile', params: { next } })
  }
  // The old code and its error are cleared before the request, so they stay cleared even if
  // resending fails. The cooldown starts only on success.
  const sendAgain = () => {
    setCode('')
    verify.reset()
    resend.mutate(undefined, { onSuccess: cooldown.start })
  }

  return (
    <AuthPage
      title="Enter the code"
      subtitle={`Sent to ${phone ? formatPhone(phone) : 'your phone'}.`}
      onLeave={back}
    >
      <Fieldset isSending={verify.isPending}>
        <OtpField
          value={code}
          onChangeText={setCode}
          onComplete={submit}
          refusedCode={verify.isError ? verify.variables.code : undefined}
          error={verify.error ? errorMessage(verify.error) : undefined}
        />
      </Fieldset>
      <UncoveredView>
        <Button
          title={verify.isPending ? 'Verifying…' : 'Verify'}
          size="lg"
          fullWidth
          loading={verify.isPending}
          disabled={code.length !== OTP_LENGTH}
          onPress={() => submit(code)}
        />
      </UncoveredView>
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
