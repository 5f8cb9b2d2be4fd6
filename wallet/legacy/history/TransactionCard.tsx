/*
 * Draws an order as a pressable row with its description, date, account, total and status. The row
 * looks nothing up: the parent supplies the account's label, and a press hands back the same order
 * object.
 */
import type { ItemOrder } from '@quorvex/api'
import { formatLocalDate } from '@quorvex/frame/dates'
import { formatCurrency } from '@quorvex/wallet/core'
import { Text, View } from '@quorvex/wallet/kit'
import { Pressable } from 'react-native'
import { StatusBadge } from './StatusBadge'

type TransactionCardProps = {
  order: ItemOrder
  accountLabel?: string
  /**
   * Without a handler a press does nothing.
   */
  onPress?: (order: ItemOrder) => void
}

/** One row of the history. */
export function TransactionCard({ order, accountLabel, onPress }: TransactionCardProps) {
  const { description, create_datetime, total_amount, status } = order
  // Stays empty if the order has no creation time. The caption drops empty parts before joining,
  // so no separator is left over when the date or the label is missing.
  const date = create_datetime && formatLocalDate(create_datetime, 'date')
  return (
    <Pressable role="button" onPress={() => onPress?.(order)}>
      <View
        variant="card"
        padding="md"
        gap="md"
        bordered
        style={{ flexDirection: 'row', alignItems: 'center' }}
      >
        <View style={{ flex: 1 }}>
          <Text semibold numberOfLines={1}>
            {description}
          </Text>
          <Text variant="caption" color="tertiary" numberOfLines={1}>
            {[date, accountLabel].filter(Boolean).join(' · ')}
          </Text>
        </View>
        <View gap="xs" style={{ alignItems: 'flex-end' }}>
          <Text semibold>{formatCurrency(total_amount ?? 0)}</Text>
          <StatusBadge status={status} />
        </View>
      </View>
    </Pressable>
  )
}
