import { formatTransactionStatus } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'

/** The status colour is in the background and the border, because text in it would be hard to read. */
export function StatusBadge({ status }: { status: string }) {
  const { theme } = useTheme()
  const { label, color } = formatTransactionStatus(status)
  return (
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
  )
}
