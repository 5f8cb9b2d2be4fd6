import type { DepositLimit, PaymentAccount } from '@quorvex/api'
import { formatCurrency } from '@quorvex/wallet/core'
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { readNumber } from '@quorvex/wallet/money'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { LEAST_DEPOSIT } from './depositRules'
import { ValueRow } from './ValueRow'

type LimitsCardProps = { limits: DepositLimit; account: PaymentAccount }

/** How much comes at once, and what is left of the day when it is opened. */
export function LimitsCard({ limits, account }: LimitsCardProps) {
  const { theme } = useTheme()
  const [isOpen, setIsOpen] = useState(false)
  const instant = readNumber(limits.instant_available)
  const tone = instant > 0 ? 'success' : 'error'
  return (
    <View variant="card" padding="md" gap="sm" bordered shadow="sm">
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={{ flexDirection: 'row', alignItems: 'center', gap: theme.spacing.sm }}
      >
        <View
          rounded="full"
          style={{ width: 10, height: 10, backgroundColor: theme.colors.status[tone] }}
        />
        <View style={{ flex: 1 }}>
          <Text semibold>Instant Available</Text>
          <Text variant="caption" color="tertiary">
            {`Tap to ${isOpen ? 'hide' : 'view'} limits`}
          </Text>
        </View>
        <Text semibold color={tone}>
          {formatCurrency(instant)}
        </Text>
        <Text variant="caption" color="tertiary">
          {isOpen ? '▲' : '▼'}
        </Text>
      </Pressable>
      {isOpen && <DailyLimits limits={limits} account={account} />}
    </View>
  )
}

function DailyLimits({ limits, account }: LimitsCardProps) {
  const isBank = account.account_type === 'ach'
  const cap = readNumber(isBank ? limits.ach_daily_limit : limits.card_daily_limit)
  const used = readNumber(isBank ? limits.last_days_ach_deposits : limits.last_days_card_deposits)
  const left = cap - used
  return (
    <View gap="xs">
      <ValueRow label={isBank ? 'ACH Daily Limit' : 'Daily Limit'} value={formatCurrency(cap)} />
      <ValueRow label="Rolling 24hr Deposits" value={`(${formatCurrency(used)})`} />
      <ValueRow
        label={isBank ? 'ACH Available' : 'Available'}
        value={formatCurrency(left)}
        color={left > LEAST_DEPOSIT ? 'success' : 'error'}
      />
    </View>
  )
}
