import type { BoardCell } from '@quorvex/exchange/games'
import type { Theme } from '@quorvex/ui'
import type { ViewStyle } from 'react-native'

/** Outcomes with an offer have a filled background, and those without a price a dashed border. */
export function outcomeStyle(
  { colors }: Theme,
  { liquid, price }: BoardCell,
  selected: boolean,
): ViewStyle {
  const isUnpriced = !liquid && price <= 0 && !selected
  return {
    borderWidth: selected ? 1.5 : 1,
    borderStyle: isUnpriced ? 'dashed' : 'solid',
    borderColor: selected ? colors.primary : colors.border,
    backgroundColor: selected || liquid ? colors.surfaceMuted : colors.surface,
  }
}
