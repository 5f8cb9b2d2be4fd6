import { Field, type FieldProps } from '@quorvex/ui'

export const SHORTEST_PIN = 4
export const LONGEST_PIN = 8

type PinFieldProps = FieldProps & {
  onChangeText: (pin: string) => void
  /** Being chosen: password keepers offer to remember it instead of filling it in. */
  isNew?: boolean
  /** For a PIN that the first wallet may have taken: it can hold letters, and be longer or shorter. */
  anyCharacters?: boolean
}

/** Digits that nobody can read over the player's shoulder. */
export function PinField({
  onChangeText,
  isNew = false,
  anyCharacters = false,
  ...field
}: PinFieldProps) {
  const cleaned = (text: string) =>
    anyCharacters ? text : text.replace(/\D/g, '').slice(0, LONGEST_PIN)
  return (
    <Field
      secureTextEntry
      keyboardType={anyCharacters ? 'default' : 'number-pad'}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      textContentType={isNew ? 'newPassword' : 'password'}
      {...field}
      onChangeText={text => onChangeText(cleaned(text))}
    />
  )
}
