import { Field, type FieldProps, typedDigits } from '@quorvex/ui'

export const SHORTEST_PIN = 4
const LONGEST_PIN = 8

type PinFieldProps = FieldProps & {
  onChangeText: (pin: string) => void
  /** Being chosen: password keepers offer to remember it instead of filling it in. */
  isNew?: boolean
}

/** Digits that nobody can read over the player's shoulder. */
export function PinField({ onChangeText, isNew = false, ...field }: PinFieldProps) {
  return (
    <Field
      secureTextEntry
      keyboardType={'number-pad'}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      textContentType={isNew ? 'newPassword' : 'password'}
      {...field}
      onChangeText={(text, caret) => onChangeText(typedDigits(text, LONGEST_PIN, caret))}
    />
  )
}
