import { Field, limitDigits } from '@quorvex/ui'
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
  refusedCode?: string
  label?: string
  error?: string
  textStyle?: StyleProp<TextStyle>
}

export function OtpField({
  value,
  onChangeText,
  onComplete,
  onSubmitEditing,
  refusedCode,
  label = `${OTP_LENGTH}-digit code`,
  error,
  textStyle,
}: OtpFieldProps) {
  // Remember the refused code, because forms clear the prop when the player starts to type.
  const [lastRefusedCode, setLastRefusedCode] = useState(refusedCode)
  if (refusedCode !== undefined && refusedCode !== lastRefusedCode) setLastRefusedCode(refusedCode)
  const change = (text: string, caret = text.length) => {
    const addedLength = text.length - value.length
    // A refused code with a digit missing isn't replaced: the player is completing it.
    const startsNewCode = value === lastRefusedCode && value.length === OTP_LENGTH
    const code =
      startsNewCode && addedLength > 0
        ? limitDigits(text.slice(caret - addedLength, caret), OTP_LENGTH)
        : limitDigits(text, OTP_LENGTH, caret)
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
