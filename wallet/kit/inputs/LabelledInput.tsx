/*
 * Gives `DatePicker` and `Dropdown` the same frame: they pass their control as `children` and
 * leave the label and the message to this component. Whether `error` is set decides the label's
 * colour and which message appears. The controls colour their own borders, so they need the error
 * as well.
 */
import { Announced } from '@quorvex/platform/Announced'
import type { ReactNode } from 'react'
import { Text } from '../Text'
import { View } from '../View'

type LabelledInputProps = {
  label?: string
  error?: string
  helperText?: string
  fullWidth?: boolean
  /** The space between the label and the input. */
  labelGap?: number
  children: ReactNode
}

/** An input with its label above, and its error or help text below. */
export function LabelledInput({
  label,
  error,
  helperText,
  fullWidth = false,
  labelGap = 4,
  children,
}: LabelledInputProps) {
  // An empty `error` counts as none, so the help text stays visible.
  return (
    <View style={fullWidth && { width: '100%' }}>
      {label && (
        <Text
          variant="label"
          color={error ? 'error' : 'secondary'}
          style={{ marginBottom: labelGap }}
        >
          {label}
        </Text>
      )}
      {children}
      {error ? (
        <Announced urgent>
          <Text variant="caption" color="error" style={{ marginTop: 4 }}>
            {error}
          </Text>
        </Announced>
      ) : (
        helperText && (
          <Text variant="caption" color="tertiary" style={{ marginTop: 4 }}>
            {helperText}
          </Text>
        )
      )}
    </View>
  )
}
