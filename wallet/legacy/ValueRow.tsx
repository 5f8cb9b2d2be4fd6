/*
 * Puts a label and its value at opposite ends of a row, where a long label may shrink.
 */
import { Text, View } from '@quorvex/wallet/kit'
import type { ComponentProps, ReactElement } from 'react'

type ValueRowProps = {
  label: string
  value: string | ReactElement
  /**
   * Applies to a string value only. An element is rendered as it is.
   */
  color?: ComponentProps<typeof Text>['color']
}

export function ValueRow({ label, value, color }: ValueRowProps) {
  return (
    <View style={{ flexDirection: 'row', justifyContent: 'space-between', gap: 12 }}>
      <Text color="secondary" style={{ flexShrink: 1 }}>
        {label}
      </Text>
      {typeof value === 'string' ? (
        <Text semibold color={color}>
          {value}
        </Text>
      ) : (
        value
      )}
    </View>
  )
}
