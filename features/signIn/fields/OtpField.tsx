import { Field } from '@quorvex/ui'
import type { StyleProp, TextStyle } from 'react-native'
import { rawPhone } from '../identifiers'

/** Every texted and mailed code. */
export const OTP_LENGTH = 5

type OtpFieldProps = {
  value: string
  onChangeText: (code: string) => void
  /** The last digit has come: typed, pasted or filled in from the text message. */
  onComplete?: (code: string) => void
  /** Enter, or the keyboard's own way on. */
  onSubmitEditing?: () => void
  label?: string
  error?: string
  textStyle?: StyleProp<TextStyle>
}

export function OtpField({
  value,
  onChangeText,
  onComplete,
  onSubmitEditing,
  label = `${OTP_LENGTH}-digit code`,
  error,
  textStyle,
}: OtpFieldProps) {
  const change = (text: string) => {
    const code = rawPhone(text).slice(0, OTP_LENGTH)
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
