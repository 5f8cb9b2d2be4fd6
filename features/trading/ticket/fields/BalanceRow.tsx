/*
 * Offers the balance picker and a chip for each quick amount, derived from the player's unit size.
 * A chip replaces the entered text with its own amount instead of adding to it.
 */
import { BALANCE_LABELS, BalancePill } from '@quorvex/frame/balance'
import { type ActiveBalance, quickAmounts, usePlayerSettings } from '@quorvex/frame/player'
import { Chip, HStack } from '@quorvex/ui'
import { View } from 'react-native'
import { amountOrZero } from './entries'

type BalanceRowProps = {
  kind: ActiveBalance['kind']
  text: string
  onChange: (text: string) => void
  /** Hides the ticket before the wallet opens. */
  onLeave: () => void
}

/** The balance that pays, and buttons for common stakes. */
export function BalanceRow({ kind, text, onChange, onLeave }: BalanceRowProps) {
  const { unitSize } = usePlayerSettings()
  // Follows the kind passed in rather than the active balance, so the symbol can stay the same
  // while useBuy holds a locked payment.
  const { mark } = BALANCE_LABELS[kind]
  // Chips compare numbers, not text, and the check for empty text keeps an empty field from
  // selecting one.
  return (
    <HStack gap="sm" justify="center" style={{ flexWrap: 'wrap' }}>
      <View>
        <BalancePill size="md" onOrder onLeave={onLeave} testID="ticket-balance" />
      </View>
      {quickAmounts(unitSize).map(({ amount, label }) => (
        <Chip
          key={label}
          size="sm"
          label={label}
          sublabel={`${mark}${amount}`}
          accessibilityLabel={`${label} your unit size, ${mark}${amount}`}
          selected={text !== '' && amountOrZero(text) === amount}
          onPress={() => onChange(String(amount))}
        />
      ))}
    </HStack>
  )
}
