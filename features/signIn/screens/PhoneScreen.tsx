/*
 * Collects a phone number and an optional referral code, then requests a code by text and opens
 * the verify page. The number and the service's answer travel to that page through the
 * `useAuthFlow` store, which `useStartPhone` fills before its success callback runs; only `next`
 * travels as a route parameter. The referral code has several sources, so the screen keeps what
 * the player typed apart from what a link supplied and combines them on each render.
 */
import {
  parseReferralCode,
  useEffectiveReferralCode,
  useReferralCode,
  useReferralInfo,
  useReferralLookup,
} from '@quorvex/frame/attribution'
import { Button, Field, Fieldset, Text } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { formatPhone, isValidPhone } from '../identifiers'
import { useStartPhone } from '../phoneCode'
import { referralHint } from '../referralHint'
import { useAuthBack } from '../useAuthBack'
import { AuthPage } from './AuthPage'

/** Signs players in with a texted code. Those without an account get one. */
export function PhoneScreen() {
  const { next, ref } = useLocalSearchParams<{ next?: string; ref?: string }>()
  const [phone, setPhone] = useState('')
  // Undefined until the player edits the field. Until then it shows the code of the link that opened the app,
  // which may load after the first render.
  const [typedCode, setTypedCode] = useState<string>()
  const capturedCode = useReferralCode()
  const effectiveCode = useEffectiveReferralCode()
  const start = useStartPhone()
  const back = useAuthBack()

  // The first source that isn't null or undefined wins. An empty string counts as typed: if the
  // link gave "ABC" and the player clears the field, `typedCode` is '' and the link's code doesn't
  // come back.
  const code = typedCode ?? parseReferralCode(ref) ?? capturedCode ?? ''
  // If the player deletes the code that came from a link, send none, not even the app's default code.
  const referralCode = code.trim() || (capturedCode ? undefined : effectiveCode)
  const canSend = isValidPhone(phone)
  // The keyboard's submit key calls this too, and the button's `disabled` doesn't cover that path,
  // so validity is checked again here.
  const send = () => {
    if (!canSend) return
    start.mutate(
      { phone, referralCode },
      { onSuccess: () => router.push({ pathname: '/(auth)/verify', params: { next } }) },
    )
  }

  return (
    <AuthPage
      title={'Enter your\nphone number'}
      subtitle="We’ll text you a code to sign in — no password needed."
      leave="close"
      onLeave={back}
    >
      <Fieldset isSending={start.isPending} gap="lg">
        <Field
          label="Phone number"
          prefix={<Text color="textSecondary">+1</Text>}
          placeholder="(555) 123-4567"
          value={phone}
          onChangeText={(...typed) => setPhone(formatPhone(...typed))}
          onSubmitEditing={send}
          autoFocus
          keyboardType="phone-pad"
          autoComplete="tel-national"
        />
        {typedCode === undefined && code === '' ? (
          <Button title="Have a referral code?" variant="link" onPress={() => setTypedCode('')} />
        ) : (
          <ReferralField code={code} onChangeText={setTypedCode} autoFocus={typedCode === ''} />
        )}
      </Fieldset>
      <Button
        title="Send code"
        size="lg"
        fullWidth
        loading={start.isPending}
        disabled={!canSend}
        onPress={send}
      />
      <Button
        title="Sign in with a password"
        variant="link"
        onPress={() => router.replace({ pathname: '/(auth)/sign-in', params: { next } })}
      />
      <Text variant="caption" color="textSecondary" align="center">
        By continuing you agree to our Terms & Privacy Policy.
      </Text>
    </AuthPage>
  )
}

type ReferralFieldProps = {
  code: string
  onChangeText: (code: string) => void
  autoFocus: boolean
}

/**
 * Mounted only while the field is shown, so the lookup hook doesn't run behind the "Have a
 * referral code?" button.
 */
function ReferralField({ code, onChangeText, autoFocus }: ReferralFieldProps) {
  const capturedCode = useReferralCode()
  const { data: effective } = useReferralInfo()
  const lookup = useReferralLookup(code)
  // The offer is promised only where an empty field still sends the effective code. With a
  // captured code, emptying the field sends none, so no offer is shown.
  const welcomeOffer = capturedCode ? undefined : effective?.promo?.visible_description
  return (
    <Field
      label="Referral code"
      placeholder="Optional"
      value={code}
      onChangeText={onChangeText}
      {...referralHint({ ...lookup, code: code.trim() }, welcomeOffer)}
      autoFocus={autoFocus}
      autoCapitalize="characters"
      autoCorrect={false}
    />
  )
}
