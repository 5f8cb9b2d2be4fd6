/*
 * Shows a caption on the left and its value on the right, with an optional hint under the value.
 * The caption takes the width that the value leaves free, and the value may take up to 80% of the
 * row.
 */
import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { HStack, VStack } from '../layout/Box'
import { Text } from '../text/Text'

type KeyValueRowProps = {
  label: string
  value: ReactNode
  hint?: string
  style?: StyleProp<ViewStyle>
}

export function KeyValueRow({ label, value, hint, style }: KeyValueRowProps) {
  // Strings and numbers need a Text around them in React Native. Other nodes are rendered as they
  // are and bring their own.
  const isPlain = typeof value === 'string' || typeof value === 'number'
  return (
    <HStack justify="space-between" style={[{ minHeight: 32 }, style]}>
      <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
        {label}
      </Text>
      <VStack gap="none" align="flex-end" style={{ flexShrink: 0, maxWidth: '80%' }}>
        {isPlain ? (
          <Text variant="num" align="right">
            {value}
          </Text>
        ) : (
          value
        )}
        {hint && (
          <Text variant="caption" color="textSecondary">
            {hint}
          </Text>
        )}
      </VStack>
    </HStack>
  )
}
