/*
 * Lets a player who has no password set one or skip the step. The password is kept in the draft
 * until the wizard closes, so a player who comes back can change it, and profile.password then
 * replaces the one set before.
 */
import {
  PasswordField,
  PasswordRules,
  passwordMeetsRules,
  passwordProblem,
} from '@quorvex/features/signIn'
import { useState } from 'react'
import { StepPage, type StepProps } from './StepPage'
import { useStepWrite } from './useStepWrite'

export function PasswordStep({ wizard }: StepProps) {
  const { draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.password)
  const [isShown, setIsShown] = useState(false)
  const problem = passwordProblem(draft.password)
  // The two checks are separate: a password that meets the rules still can't be saved while there
  // is a problem to show under the field.
  const isValid = passwordMeetsRules(draft.password) && !problem
  // Sent as typed, without trimming, because spaces count in a password.
  const submit = () => isValid && write.mutate(draft.password, { onSuccess: next })
  return (
    <StepPage
      write={write}
      title="Set a password"
      text="You signed up with a code. Add a password and you can sign in without waiting for a text."
      canContinue={isValid}
      onContinue={submit}
      link={{ title: 'Skip for now', onPress: next }}
    >
      <PasswordField
        label="New password"
        value={draft.password}
        onChangeText={typed => edit({ password: typed })}
        onSubmitEditing={submit}
        error={problem}
        autoComplete="new-password"
        autoFocus
        isShown={isShown}
        onToggle={() => setIsShown(!isShown)}
      />
      <PasswordRules value={draft.password} />
    </StepPage>
  )
}
