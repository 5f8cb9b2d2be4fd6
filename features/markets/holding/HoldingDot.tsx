import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { useTheme } from '@quorvex/ui'
import { View } from 'react-native'
import { holdingLabel } from './holdingLabel'

type HoldingMarkProps = { holding: HoldingTotals | undefined }

const SIZE = 7

/** Marks outcomes that the player trades: a filled dot for a position, a ring if there are only open orders. */
export function HoldingDot({ holding }: HoldingMarkProps) {
  const { colors } = useTheme().theme
  if (!holding) return null
  return (
    <View
      role="img"
      aria-label={holdingLabel(holding)}
      style={{
        width: SIZE,
        height: SIZE,
        borderRadius: SIZE / 2,
        borderWidth: 1.5,
        borderColor: colors.primary,
        backgroundColor: holding.positions > 0 ? colors.primary : colors.surface,
      }}
    />
  )
}

/** Puts the dot in the corner of a price cell. Taps on it reach the cell. */
export function HoldingCorner({ holding }: HoldingMarkProps) {
  return (
    <View style={{ position: 'absolute', top: -2, right: -2, pointerEvents: 'none' }}>
      <HoldingDot holding={holding} />
    </View>
  )
}
