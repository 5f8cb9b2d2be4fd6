/*
 * Puts a label above its children and a single message below them. An error takes the place of the
 * help text, gives the label the error colour and goes through `Announced` as urgent, which the
 * help text does not. There is no state, so the message follows the props on each render.
 */
import { Announced } from '@quorvex/platform/Announced'
import type { ReactNode } from 'react'
import { Text } from '../Text'
import { View } from '../View'

type LabelledProps = {
  label?: string
  error?: string
  /**
   * Hidden while there is an `error`, and back once that is cleared.
   */
  helperText?: string
  fullWidth?: boolean
  /** Between the label and the box. */
  labelGap?: number
  children: ReactNode
}

/** The label above a box, and what is to be said about it below. */
export function Labelled({
  label,
  error,
  helperText,
  fullWidth = false,
  labelGap = 4,
  children,
}: LabelledProps) {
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
