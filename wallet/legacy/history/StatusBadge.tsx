import { formatTransactionStatus } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'

/** Its colour is around the letters: in them it could not be read. */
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
