/*
 * Asks for the first and last name and saves both in one request. What is typed goes into the
 * wizard's shared draft, so it is still there when the player comes back to this step.
 */
import { Field } from '@quorvex/ui'
import { StepPage, type StepProps } from './StepPage'
import { useStepWrite } from './useStepWrite'

export function NameStep({ wizard }: StepProps) {
  const { draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.name)
  // The draft keeps the spaces as typed. Trimming it on each key press would remove the space in
  // "Mary Ann" before the second word is begun.
  const names = { first_name: draft.firstName.trim(), last_name: draft.lastName.trim() }
  const isComplete = names.first_name !== '' && names.last_name !== ''
  // Checked here too, because the keyboard's submit key calls this without going through the
  // disabled button.
  const submit = () => isComplete && write.mutate(names, { onSuccess: next })
  return (
    <StepPage
      write={write}
      title="What's your name?"
      text="Use your legal name — it must match your ID for payouts."
      canContinue={isComplete}
      onContinue={submit}
    >
      <Field
        label="First name"
        value={draft.firstName}
        onChangeText={typed => edit({ firstName: typed })}
        onSubmitEditing={submit}
        autoFocus
        autoCapitalize="words"
        autoComplete="given-name"
      />
      <Field
        label="Last name"
        value={draft.lastName}
        onChangeText={typed => edit({ lastName: typed })}
        onSubmitEditing={submit}
        autoCapitalize="words"
        autoComplete="family-name"
      />
    </StepPage>
  )
}
