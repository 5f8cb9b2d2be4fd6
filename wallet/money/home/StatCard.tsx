import { Card, Chip, HStack, MoneyText, Skeleton, Text } from '@quorvex/ui'

type StatCardProps = {
  label: string
  /** Undefined if it isn't known. A dash appears instead. */
  amount?: number
  loading?: boolean
  big?: boolean
  chip?: string
  onPress?: () => void
}

export function StatCard({ label, amount, loading, big, chip, onPress }: StatCardProps) {
  return (
    <Card gap="sm" onPress={onPress} style={{ flexGrow: 1 }}>
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        {loading ? (
          <Skeleton.Box width={120} height={big ? 34 : 26} />
        ) : (
          <MoneyOrDash amount={amount} size={big ? 'numLg' : 'num'} />
        )}
        {chip && <Chip size="sm" label={chip} />}
      </HStack>
    </Card>
  )
}

type MoneyOrDashProps = { amount?: number; size?: 'num' | 'numSm' | 'numLg'; testID?: string }

/** Shows an amount, or a dash if it hasn't been loaded. "$0.00" would be wrong then. */
export function MoneyOrDash({ amount, size = 'num', testID }: MoneyOrDashProps) {
  return amount === undefined ? (
    <Text variant={size} testID={testID}>
      —
    </Text>
  ) : (
    <MoneyText amount={amount} size={size} testID={testID} />
  )
}
