import { Field, type FieldProps, limitDigits } from '@quorvex/ui'

export const MIN_PIN_LENGTH = 4
const MAX_PIN_LENGTH = 8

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
      onChangeText={(text, caret) => onChangeText(limitDigits(text, MAX_PIN_LENGTH, caret))}
    />
  )
}
