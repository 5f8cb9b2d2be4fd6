import { errorMessage } from '@quorvex/frame/queries'
import { openLayers } from '@quorvex/platform/openLayers'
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
import { useGoOn } from '../useGoOn'
import { AuthPage } from './AuthPage'

export function VerifyScreen() {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const phone = useAuthFlow(flow => flow.phone)
  const [code, setCode] = useState('')
  const verify = useVerifyCode()
  const resend = useResendCode()
  const cooldown = useResendCooldown()
  const back = useAuthBack()
  const leave = useGoOn()

  const submit = (typed: string) => {
    if (typed.length === OTP_LENGTH) verify.mutate({ code: typed }, { onSuccess: goOn })
  }
  const goOn = () => {
    openLayers.endPageBefore()
    if (!useAuthFlow.getState().isNewPlayer) return leave()
    router.replace({ pathname: '/(onboarding)/profile', params: { next } })
  }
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
          refused={verify.isError ? verify.variables.code : undefined}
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
