/*
 * Collects the date of birth as masked text in the wizard's draft and saves it before moving on.
 * Validity alone decides whether the player can continue; the age check only adds a warning, and
 * only for a valid date.
 */
import {
  dobProblem,
  isDobValid,
  isUnderMinAge,
  MIN_AGE,
  maskDob,
} from '@quorvex/frame/profileRules'
import { Field, Text } from '@quorvex/ui'
import { StepPage, type StepProps } from './StepPage'
import { useStepWrite } from './useStepWrite'

/** Players under the minimum age may continue: only identity verification and real money are closed to them. */
export function DobStep({ wizard }: StepProps) {
  const { draft, edit, profile, next } = wizard
  const write = useStepWrite(profile.dob)
  const problem = dobProblem(draft.dob)
  const isValid = isDobValid(draft.dob)
  // Checks validity itself because the keyboard's submit key calls it too, not just the button.
  // `next` waits for the save, so a failed one keeps the player here.
  const submit = () => isValid && write.mutate(draft.dob, { onSuccess: next })
  return (
    <StepPage
      write={write}
      title="Your date of birth"
      text={`You need to be ${MIN_AGE} or older to verify your identity and trade.`}
      canContinue={isValid}
      onContinue={submit}
    >
      <Field
        aria-label="Date of birth"
        placeholder="MM/DD/YYYY"
        value={draft.dob}
        onChangeText={(...typed) => edit({ dob: maskDob(...typed) })}
        onSubmitEditing={submit}
        error={problem}
        autoFocus
        keyboardType="number-pad"
      />
      {isValid && isUnderMinAge(draft.dob) && (
        <Text variant="caption" color="warning">
          {`You can keep going, but you won’t be able to verify your identity or trade until you’re ${MIN_AGE}.`}
        </Text>
      )}
    </StepPage>
  )
}
