/*
 * Lets a signed-in player replace their password after entering the current one. `ChangePassword`
 * holds both typed values, derives from them on each render whether they can be sent, and hands
 * them to the mutation of `useChangePassword`. A refusal comes back as an error below the current
 * password, where the player can correct it. Success replaces this page with the account page. A
 * player who has forgotten the current password can go to recovery instead.
 */
import { createPlayerPassword, RefusedError } from '@quorvex/api'
import {
  PasswordField,
  PasswordRules,
  passwordMeetsRules,
  passwordProblem,
} from '@quorvex/features/signIn'
import { goBack, replaceFinishedPage } from '@quorvex/frame'
import { errorMessage, replaceRefusal } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import {
  Button,
  ContentContainer,
  Fieldset,
  KeyboardAvoider,
  PageHeader,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { type ComponentProps, useState } from 'react'
import { RequireAuth } from './RequireAuth'

export function ChangePasswordScreen() {
  return (
    <RequireAuth>
      <ChangePassword />
    </RequireAuth>
  )
}

function ChangePassword() {
  const [current, setCurrent] = useState('')
  const [newPassword, setNewPassword] = useState('')
  const [isShown, setIsShown] = useState(false)
  const change = useChangePassword()

  // Two empty fields are equal as well, so without the first check the untouched form would open
  // with an error.
  const isSame = newPassword !== '' && newPassword === current
  // Reuse of the current password is reported first, even if the new one also breaks a rule.
  const problem = isSame ? 'That’s the password you already have.' : passwordProblem(newPassword)
  // `passwordMeetsRules` sees only the new password. It is `problem` that stops the player from
  // submitting the current password again.
  const canSubmit = current !== '' && passwordMeetsRules(newPassword) && !problem
  // The keyboard's submit key also calls this, and the disabled state of the button doesn't cover
  // that path, so the check is repeated here.
  const submit = () => {
    if (!canSubmit) return
    // The page is left only on success. After a failure the form stays, with the typed text in it.
    change.mutate({ current, newPassword }, { onSuccess: () => replaceFinishedPage('/account') })
  }
  // Both password fields spread these props, so one toggle shows or hides the two together.
  // `satisfies` checks the names and types against `PasswordField` here, where the object is
  // written.
  const field = {
    isShown,
    onToggle: () => setIsShown(!isShown),
    toggledText: 'passwords',
  } satisfies Partial<ComponentProps<typeof PasswordField>>

  return (
    <KeyboardAvoider justify="flex-start">
      <ContentContainer width="narrow">
        <PageHeader
          title="Change your password"
          subtitle="Enter your current password, then pick a new one."
          onBack={() => goBack('/account')}
        />
        <VStack gap="lg">
          <Fieldset isSending={change.isPending} gap="lg">
            <PasswordField
              label="Current password"
              value={current}
              onChangeText={text => {
                // The refusal belongs to the password that was sent, so it is cleared as soon as
                // the text changes. The check for an error leaves a request that is still running
                // alone.
                setCurrent(text)
                if (change.isError) change.reset()
              }}
              error={change.error instanceof RefusedError ? errorMessage(change.error) : undefined}
              autoComplete="current-password"
              autoFocus
              {...field}
            />
            <PasswordField
              label="New password"
              value={newPassword}
              onChangeText={setNewPassword}
              error={problem}
              autoComplete="new-password"
              returnKeyType="go"
              onSubmitEditing={submit}
              {...field}
            />
          </Fieldset>
          <PasswordRules value={newPassword} />
          <Button
            title="Update password"
            variant="save"
            size="lg"
            fullWidth
            loading={change.isPending}
            disabled={!canSubmit}
            testID="change-password-submit"
            onPress={submit}
          />
          <Button
            title="I don’t remember my current password"
            variant="link"
            onPress={() => router.replace('/(auth)/recover')}
          />
        </VStack>
      </ContentContainer>
    </KeyboardAvoider>
  )
}

function useChangePassword() {
  return useWrite({
    // The form asks for the new password once, so the repeated value is filled from the same text.
    mutationFn: ({ current, newPassword }: { current: string; newPassword: string }) =>
      createPlayerPassword({
        password: newPassword,
        re_password: newPassword,
        current_password: current,
      }).catch(replaceRefusal('That current password isn’t right.')),
    // A constant, so each change made here names the same item, and the typed passwords stay out
    // of that name.
    itemOf: () => 'password',
    shownIn: 'whether your new password works',
    meta: { success: 'Password updated.', errorTitle: "Couldn't change your password" },
  })
}
