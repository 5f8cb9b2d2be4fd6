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
  const change = (text: string) => {
    const digits = rawPhone(text)
    const code = (value === refused ? addedTo(value, digits) : digits).slice(0, OTP_LENGTH)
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

/** What has been typed or pasted into a text, wherever in it; all that is left where something was taken out. */
function addedTo(before: string, text: string): string {
  const added = text.length - before.length
  if (added <= 0) return text
  const place = [...before].findIndex((digit, at) => digit !== text[at])
  return place < 0 ? text.slice(-added) : text.slice(place, place + added)
}
