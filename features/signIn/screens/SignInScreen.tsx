/*
 * Signs a player in with a username, email or phone number and a password. Both fields stay in
 * local state until `useSignIn` sends them, and success leaves the forms through `useReturnToApp`.
 * Links lead to the password reset and to signing in by phone, and both carry `next` so that the
 * destination survives the detour.
 */
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Field, Fieldset } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { PasswordField } from '../fields/PasswordField'
import { identifierAttribute } from '../identifiers'
import { useSignIn } from '../passwordWrites'
import { useAuthBack } from '../useAuthBack'
import { useReturnToApp } from '../useReturnToApp'
import { AuthPage } from './AuthPage'

export function SignInScreen() {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const [identifier, setIdentifier] = useState('')
  const returnToApp = useReturnToApp()
  const [password, setPassword] = useState('')
  const [isShown, setIsShown] = useState(false)
  const signIn = useSignIn()
  const back = useAuthBack()

  const name = identifier.trim()
  // The identifier is trimmed for this check, but the password isn't, because spaces may be part
  // of it.
  const canSubmit = name !== '' && password !== ''
  // Runs from the button and from the keyboard's submit key, so it must refuse incomplete input
  // itself.
  const submit = () => {
    if (!canSubmit) return
    signIn.mutate({ identifier, password }, { onSuccess: returnToApp })
  }
  // Pairs a setter with clearing the last error, so that a refusal disappears once either field
  // changes.
  const edit = (setText: (text: string) => void) => (text: string) => {
    setText(text)
    if (signIn.isError) signIn.reset()
  }

  return (
    <AuthPage
      title="Welcome back"
      subtitle="Sign in with your username, email or phone."
      onLeave={back}
    >
      <Fieldset isSending={signIn.isPending} gap="lg">
        <Field
          label="Username, email or phone"
          placeholder="testplayer"
          value={identifier}
          onChangeText={edit(setIdentifier)}
          hint={name && `Signing in with your ${identifierAttribute(name)}`}
          autoFocus
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
        />
        <PasswordField
          label="Password"
          value={password}
          onChangeText={edit(setPassword)}
          error={signIn.error ? errorMessage(signIn.error) : undefined}
          autoComplete="current-password"
          isShown={isShown}
          onToggle={() => setIsShown(!isShown)}
          returnKeyType="go"
          onSubmitEditing={submit}
        />
      </Fieldset>
      <Button
        title="Sign in"
        size="lg"
        fullWidth
        loading={signIn.isPending}
        disabled={!canSubmit}
        onPress={submit}
      />
      <Button
        title="Forgot your password?"
        variant="link"
        onPress={() => {
          // Clear the password, because the player is about to set a new one.
          edit(setPassword)('')
          // Pushed, not replaced, so that going back from the reset returns here with the
          // identifier still filled in. An empty name is passed as undefined, and the reset screen
          // then starts with an empty field.
          router.push({
            pathname: '/(auth)/recover',
            params: { identifier: name || undefined, next },
          })
        }}
      />
      <Button
        title="Use a phone code instead"
        variant="link"
        rightIcon="arrow-right"
        onPress={() => router.replace({ pathname: '/(auth)/phone', params: { next } })}
      />
    </AuthPage>
  )
}
