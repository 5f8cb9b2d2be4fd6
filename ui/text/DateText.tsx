import { useSyncExternalStore } from 'react'
import { AppState } from 'react-native'
import { type DateFormat, type DateValue, formatDate } from './formatDate'
import { Text, type TextProps } from './Text'

type DateTextProps = TextProps & {
  value: DateValue
  format?: DateFormat
  prefix?: string
}

/**
 * A date in the device's time zone. Updated when the app returns from the background, because the player may
 * have travelled.
 */
export function DateText({ value, format, prefix = '', ...textProps }: DateTextProps) {
  const text = useSyncExternalStore(subscribeToAppState, () => prefix + formatDate(value, format))
  return (
    <Text variant="caption" color="textSecondary" {...textProps}>
      {text}
    </Text>
  )
}

function subscribeToAppState(listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', listener)
  return () => subscription.remove()
}
