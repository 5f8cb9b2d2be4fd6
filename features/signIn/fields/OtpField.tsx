import { Field, typedDigits } from '@quorvex/ui'
import { useState } from 'react'
import type { StyleProp, TextStyle } from 'react-native'

/** The length of all codes that the service sends by text message or e-mail. */
export const OTP_LENGTH = 5

type OtpFieldProps = {
  value: string
  onChangeText: (code: string) => void
  /** Called when the code is complete: typed, pasted or filled in from the text message. */
  onComplete?: (code: string) => void
  onSubmitEditing?: () => void
  /** The code that the service refused. It stays in the field, but the next digit typed starts a new code. */
  refused?: string
  label?: string
  error?: string
  textStyle?: StyleProp<TextStyle>
}

export function OtpField({
  value,
  onChangeText,
  onComplete,
  onSubmitEditing,
  refused,
  label = `${OTP_LENGTH}-digit code`,
  error,
  textStyle,
}: OtpFieldProps) {
  // Remember the refused code, because forms clear the prop when the player starts to type.
  const [wrong, setWrong] = useState(refused)
  if (refused !== undefined && refused !== wrong) setWrong(refused)
  const change = (text: string, caret = text.length) => {
    const added = text.length - value.length
    // A refused code with a digit missing isn't replaced: the player is completing it.
    const isOver = value === wrong && value.length === OTP_LENGTH
    const code =
      isOver && added > 0
        ? typedDigits(text.slice(caret - added, caret), OTP_LENGTH)
        : typedDigits(text, OTP_LENGTH, caret)
    onChangeText(code)
    if (code !== value && code.length === OTP_LENGTH) onComplete?.(code)
  }
  return (
    <Field
      variant="number"
      label={label}
      placeholder="12345"
      value={value}
      onChangeText={change}
      onSubmitEditing={onSubmitEditing}
      // Keep the focus if the player presses Enter too early, so that they can go on typing.
      blurOnSubmit={false}
      error={error}
      autoFocus
      keyboardType="number-pad"
      inputMode="numeric"
      autoComplete="one-time-code"
      inputStyle={{ minHeight: 60 }}
      textStyle={textStyle}
    />
  )
}
