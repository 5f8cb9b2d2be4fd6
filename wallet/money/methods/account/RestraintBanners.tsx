/*
 * Shows the restraints on a payment method: one banner for an active spending limit and one for a
 * snooze. The limit banner compares the spent amount with the limit, as text and as a bar, and can
 * remove the limit. The snooze banner only informs.
 */
import type { AccountLimit, AccountSnooze } from '@quorvex/api'
import { Card, formatDate, HStack, Text, useTheme, VStack } from '@quorvex/ui'
import { formatCurrency } from '@quorvex/wallet/core'
import { MoonIcon, SpeedometerIcon } from '@quorvex/wallet/kit'
import { Pressable, View } from 'react-native'
import { useRemoveSpendingLimit } from '../restraints/queries'

/**
 * Keys are lengths in days. Other lengths are allowed and get a generic text: 14 is not listed, so
 * it reads "per 14d".
 */
const PERIODS: Record<number, string> = { 1: 'Daily', 7: 'Weekly', 30: 'Monthly' }

export function SpendingLimitBanner({ limit }: { limit: AccountLimit }) {
  const { colors } = useTheme().theme
  // While the removal is pending, the button is disabled and shows dots, so a second press can't
  // send it again.
  const removal = useRemoveSpendingLimit()
  const { limit_days } = limit
  // A limit without a current amount counts as nothing spent.
  const spent = limit.current_amount ?? 0
  const limitAmount = limit.limit_amount ?? 0
  // The bar's width is the spent share, capped at 100%: 25 of 100 gives 25%, while 150 of 100
  // gives 100% instead of running out of its track. The padding of 12 on the remove button
  // enlarges the area that reacts to a touch, and the equal negative margin keeps the layout
  // unchanged.
  return (
    <Card tone="sunken" padding="md" gap="sm">
      <HStack>
        <SpeedometerIcon color={colors.primary} />
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">Spending Limit Active</Text>
          <Text variant="caption" color="textSecondary">
            {`${formatCurrency(spent)} / ${formatCurrency(limitAmount)} ${PERIODS[limit_days] ?? `per ${limit_days}d`}`}
          </Text>
        </VStack>
        <Pressable
          role="button"
          aria-label="Remove spending limit"
          disabled={removal.isPending}
          onPress={() => removal.mutate(limit)}
          style={{ padding: 12, margin: -12 }}
        >
          <Text variant="bodyMedium" color="negative">
            {removal.isPending ? '...' : 'Remove'}
          </Text>
        </Pressable>
      </HStack>
      <View style={{ height: 4, borderRadius: 2, backgroundColor: colors.border }}>
        <View
          style={{
            height: 4,
            borderRadius: 2,
            width: `${Math.min(100, (spent / limitAmount) * 100)}%`,
            backgroundColor: colors.primary,
          }}
        />
      </View>
    </Card>
  )
}

export function PauseBanner({ pause }: { pause: AccountSnooze }) {
  const { colors } = useTheme().theme
  const { snooze_days, end_datetime } = pause
  // Without an end date the sentence still has to read well, so it becomes "Re-enables soon".
  const end = end_datetime ? formatDate(end_datetime, 'dateYear') : 'soon'
  return (
    <Card tone="sunken" padding="md">
      <HStack>
        <MoonIcon color={colors.textSecondary} />
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">Account Snoozed</Text>
          <Text variant="caption" color="textSecondary">
            {`${snooze_days} days · Re-enables ${end}`}
          </Text>
        </VStack>
      </HStack>
    </Card>
  )
}
