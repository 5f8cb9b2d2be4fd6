import type { ItemOrder } from '@quorvex/api'
import { localDate } from '@quorvex/frame/dates'
import { formatCurrency, formatTransactionStatus } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { readNumber } from '@quorvex/wallet/money'
import { Pressable } from 'react-native'

type TransactionCardProps = {
  order: ItemOrder
  accountLabel?: string
  onPress?: (order: ItemOrder) => void
}

/** One row of the history. */
export function TransactionCard({ order, accountLabel, onPress }: TransactionCardProps) {
  const { theme } = useTheme()
  const { description, create_datetime, total_amount, status } = order
  const date = create_datetime && localDate(create_datetime, 'date')
  const { label, color } = formatTransactionStatus(status)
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
          <Text semibold>{formatCurrency(readNumber(total_amount))}</Text>
          <View
            rounded="sm"
            paddingHorizontal={6}
            paddingVertical={2}
            style={{ backgroundColor: `${color}22`, borderColor: color, borderWidth: 1 }}
          >
            <Text variant="caption" style={{ fontSize: theme.typography.fontSize.xs }}>
              {label}
            </Text>
          </View>
        </View>
      </View>
    </Pressable>
  )
}
