import { useActiveBalance } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { formatMoney, Icon, MoneyText, radius, spacing, Text, useTheme } from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { BalanceSheet } from './BalanceSheet'
import { BALANCE_KINDS, kindColors } from './balanceKinds'

type BalancePillProps = {
  size?: 'sm' | 'md'
  testID?: string
}

/** The balance that funds the next order, always in sight. */
export function BalancePill({ size = 'sm', testID = 'balance-pill' }: BalancePillProps) {
  const { authenticated } = useApi()
  const { theme } = useTheme()
  const { kind, amount, isLoading } = useActiveBalance()
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  if (!authenticated) return null

  const { currency, mark, spokenName } = BALANCE_KINDS[kind]
  const { background, chevron } = kindColors(theme, kind)
  const spokenAmount = formatMoney(amount).replace('$', mark)

  return (
    <>
      <Pressable
        role="button"
        testID={testID}
        aria-label={
          isLoading
            ? 'Loading your balance'
            : `${spokenName}, ${spokenAmount} available. Open your wallet`
        }
        hitSlop={spacing.sm}
        onPress={() => setIsSheetOpen(true)}
        style={({ pressed }) => ({
          flexDirection: 'row',
          alignItems: 'center',
          alignSelf: 'flex-start',
          gap: spacing.xs,
          height: size === 'sm' ? 34 : 40,
          paddingHorizontal: spacing.md,
          borderRadius: radius.pill,
          backgroundColor: pressed ? theme.colors.border : background,
        })}
      >
        {isLoading ? (
          <Text variant="numSm" color="textTertiary">
            —
          </Text>
        ) : (
          <>
            <MoneyText amount={amount} currency={currency} size={size === 'sm' ? 'numSm' : 'num'} />
            <Icon name="chevron-down" size={14} color={chevron} />
          </>
        )}
      </Pressable>
      <BalanceSheet visible={isSheetOpen} onClose={() => setIsSheetOpen(false)} />
    </>
  )
}
