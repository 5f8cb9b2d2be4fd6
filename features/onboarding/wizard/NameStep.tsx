import { Field } from '@quorvex/ui'
import { StepPage, type StepProps } from './StepPage'
import { useSaveProfile } from './useSaveProfile'

export function NameStep({ wizard }: StepProps) {
  const { draft, edit, save } = wizard
  const profile = useSaveProfile()
  const firstName = draft.firstName.trim()
  const lastName = draft.lastName.trim()
  const isComplete = firstName !== '' && lastName !== ''
  const goOn = () => isComplete && save(() => profile.name(firstName, lastName))
  return (
    <StepPage
      wizard={wizard}
      title="What's your name?"
      text="Use your legal name — it must match your ID for payouts."
      canContinue={isComplete}
      onContinue={goOn}
    >
      <Field
        label="First name"
        value={draft.firstName}
        onChangeText={typed => edit({ firstName: typed })}
        onSubmitEditing={goOn}
        autoFocus
        autoCapitalize="words"
        autoComplete="given-name"
      />
      <Field
        label="Last name"
        value={draft.lastName}
        onChangeText={typed => edit({ lastName: typed })}
        onSubmitEditing={goOn}
        autoCapitalize="words"
        autoComplete="family-name"
      />
    </StepPage>
  )
}
