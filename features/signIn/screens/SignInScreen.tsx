import { errorMessage } from '@quorvex/frame/queries'
import { Button, Field } from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { PasswordField } from '../fields/PasswordField'
import { identifierAttribute } from '../identifiers'
import { usePasswordResets, useSignIn } from '../passwordWrites'
import { useAuthBack } from '../useAuthBack'
import { useGoOn } from '../useGoOn'
import { useSignedInAlready } from '../useSignedInAlready'
import { AuthPage } from './AuthPage'

export function SignInScreen() {
  const [identifier, setIdentifier] = useState('')
  // With a new password, what was typed and said about the old one is over.
  const resets = usePasswordResets()
  return <SignInForm key={resets} identifier={identifier} onIdentifier={setIdentifier} />
}

type SignInFormProps = { identifier: string; onIdentifier: (text: string) => void }

function SignInForm({ identifier, onIdentifier }: SignInFormProps) {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const goOn = useGoOn()
  const [password, setPassword] = useState('')
  const [isShown, setIsShown] = useState(false)
  const signIn = useSignIn()
  useSignedInAlready(goOn, signIn)
  const back = useAuthBack()

  const name = identifier.trim()
  const canSubmit = name !== '' && password !== '' && !signIn.isPending
  const submit = () => {
    if (!canSubmit) return
    signIn.mutate({ identifier, password }, { onSuccess: goOn })
  }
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
      <Field
        label="Username, email or phone"
        placeholder="testplayer"
        value={identifier}
        onChangeText={edit(onIdentifier)}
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
        onPress={() =>
          router.push({
            pathname: '/(auth)/recover',
            params: { identifier: name || undefined, next },
          })
        }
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
