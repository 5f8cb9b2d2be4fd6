import { Field, typedDigits } from '@quorvex/ui'
import { useState } from 'react'
import type { StyleProp, TextStyle } from 'react-native'

/** Every texted and mailed code. */
export const OTP_LENGTH = 5

type OtpFieldProps = {
  value: string
  onChangeText: (code: string) => void
  /** The last digit has come: typed, pasted or filled in from the text message. */
  onComplete?: (code: string) => void
  /** Enter, or the keyboard's own way on. */
  onSubmitEditing?: () => void
  /** The code that turned out to be wrong. It stays, but whoever types on means another one. */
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
  // The form may forget it as soon as something else is typed there.
  const [wrong, setWrong] = useState(refused)
  if (refused !== undefined && refused !== wrong) setWrong(refused)
  const change = (text: string, caret = text.length) => {
    const added = text.length - value.length
    // One that lacks a digit is completed.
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
      // After an early Enter the next digits still come here.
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
