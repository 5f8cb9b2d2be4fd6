import { useActiveBalance } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Icon,
  radius,
  spacing,
  Text,
  TouchExtension,
  touchExtensionFor,
  useTheme,
} from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { BalanceAmount } from './BalanceAmount'
import { BalanceSheet } from './BalanceSheet'
import { BALANCE_LABELS, balanceColors, formatMoneyWithMark } from './balanceKinds'

type BalancePillProps = {
  size?: keyof typeof SIZES
  /** Whether it is on an order form. There, its label for screen readers says what pays for the order. */
  onOrder?: boolean
  /** Closes the sheet or page around the pill, before the wallet opens. */
  onLeave?: () => void
  testID?: string
}

/** Wide enough for most balances, so that the layout doesn't shift when the amount has loaded. */
const SIZES = {
  sm: { height: 34, minWidth: 92, text: 'numSm' },
  md: { height: 40, minWidth: 104, text: 'num' },
} as const

/** Shows the balance that funds the next order. A press opens the sheet with all balances. */
export function BalancePill({
  size = 'sm',
  onOrder = false,
  onLeave,
  testID = 'balance-pill',
}: BalancePillProps) {
  const { authenticated } = useApi()
  const { theme } = useTheme()
  const { kind, amount, isLoading } = useActiveBalance()
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  if (!authenticated) return null

  const { currency, mark, spokenName, source } = BALANCE_LABELS[kind]
  const { text, ...sizeStyle } = SIZES[size]
  const { background, chevron } = balanceColors(theme, kind)
  const available = `${formatMoneyWithMark(amount ?? 0, mark)} available`
  const spokenLabel = onOrder
    ? `Trading with ${source}, ${available}. Change`
    : `${spokenName}, ${available}. Open your wallet`

  return (
    <>
      <Pressable
        role="button"
        testID={testID}
        aria-label={
          isLoading
            ? 'Loading your balance'
            : amount === undefined
              ? 'Your balance isn’t known yet. Open your wallet'
              : spokenLabel
        }
        hitSlop={spacing.sm}
        onPress={() => setIsSheetOpen(true)}
        style={({ pressed }) => ({
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          alignSelf: 'flex-start',
          gap: spacing.xs,
          ...sizeStyle,
          paddingHorizontal: spacing.md,
          borderRadius: radius.pill,
          backgroundColor: pressed ? theme.colors.border : background,
        })}
      >
        <TouchExtension y={touchExtensionFor(sizeStyle.height)} />
        {onOrder && isLoading ? (
          <Text variant="caption" color="textSecondary">
            Loading your balance
          </Text>
        ) : (
          <BalanceAmount amount={amount} currency={currency} size={text} />
        )}
        {!isLoading && <Icon name="chevron-down" size={14} color={chevron} />}
      </Pressable>
      <BalanceSheet visible={isSheetOpen} onClose={() => setIsSheetOpen(false)} onLeave={onLeave} />
    </>
  )
}
