import type { BoardCell } from '@quorvex/exchange/games'
import { formatOdds } from '@quorvex/exchange/odds'
import { useSlip } from '@quorvex/exchange/slip'
import { usePlayerSettings } from '@quorvex/frame/player'
import { selectedState } from '@quorvex/platform/selectedState'
import { radius, Text, useTheme } from '@quorvex/ui'
import { memo } from 'react'
import { Pressable } from 'react-native'
import { shallow } from 'zustand/shallow'
import { outcomeStyle } from '../../blocks/outcomeStyle'
import { priceColor } from '../../cards/prices/priceColor'
import { isSelected } from '../../cards/prices/tapRules'

type PropCellProps = {
  cell: BoardCell
  onPress: (cell: BoardCell) => void
}

/**
 * The price for "over" or "under" an athlete's line. Never disabled: if nobody has made an offer, the player
 * can. A push replaces the cell objects of a whole game, so their contents are compared to re-render only
 * changed prices.
 */
export const PropCell = memo(
  PropCellContent,
  (before, after) => before.onPress === after.onPress && shallow(before.cell, after.cell),
)

function PropCellContent({ cell, onPress }: PropCellProps) {
  const { theme } = useTheme()
  const { pricePreference } = usePlayerSettings()
  const selected = useSlip(({ selections }) => isSelected(cell, selections))
  const { label, price, liquid, title } = cell
  return (
    <Pressable
      role="button"
      aria-label={
        price > 0 ? `${title} at ${Math.round(price * 100)} cents` : `${title}, set a price`
      }
      {...selectedState(selected)}
      onPress={() => onPress(cell)}
      style={{
        flex: 1,
        minHeight: 44,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: radius.sm,
        ...outcomeStyle(theme, cell, selected),
      }}
    >
      {label !== '' && (
        <Text variant="numSm" color="textSecondary" numberOfLines={1}>
          {label}
        </Text>
      )}
      <Text variant={price > 0 ? 'num' : 'body'} color={priceColor(liquid)} numberOfLines={1}>
        {formatOdds(price, pricePreference, { placeholder: 'Set' })}
      </Text>
    </Pressable>
  )
}
