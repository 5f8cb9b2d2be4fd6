/*
 * Builds the card, the sections inside it and the rows that show a player's limits. LimitsCard and
 * LimitSection only put a title above their children, while LimitRow turns its props into one
 * ValueRow, from ready text or from a number it formats itself.
 */
import { formatCurrency } from '@quorvex/wallet/core'
import { Text, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import { ValueRow } from '../ValueRow'

type LimitsCardProps = { title: string; children: ReactNode; style?: StyleProp<ViewStyle> }

export function LimitsCard({ title, children, style }: LimitsCardProps) {
  return (
    <View variant="card" padding="md" gap="sm" bordered shadow="sm" style={style}>
      <Text semibold role="heading" aria-level={3}>
        {title}
      </Text>
      {children}
    </View>
  )
}

export function LimitSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View gap="xs">
      <Text variant="label" color="tertiary">
        {title}
      </Text>
      {children}
    </View>
  )
}

type LimitRowProps = { label: string } & (
  | { value: string }
  /** What is left of a limit. Negative numbers appear as 0, and 0 has a paler colour. */
  | { left: number; format?: (left: number) => string }
)

export function LimitRow(props: LimitRowProps) {
  const { label } = props
  // Testing for the key tells the two prop shapes apart.
  if ('value' in props) return <ValueRow label={label} value={props.value} />
  // Clamping comes before formatting, so a custom format doesn't receive a negative number: for 5
  // - 7 it is called with 0.
  const { left, format = formatCurrency } = props
  return (
    <ValueRow
      label={label}
      value={format(Math.max(0, left))}
      color={left > 0 ? 'primary' : 'tertiary'}
    />
  )
}
