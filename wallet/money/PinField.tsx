import { Field, type FieldProps, typedDigits } from '@quorvex/ui'

export const SHORTEST_PIN = 4
const LONGEST_PIN = 8

type PinFieldProps = FieldProps & {
  onChangeText: (pin: string) => void
  /** For choosing a PIN: password managers then offer to save it, instead of filling in the old one. */
  isNew?: boolean
}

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
