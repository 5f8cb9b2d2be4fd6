import type { BoardCell } from '@quorvex/exchange/games'
import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { formatOdds } from '@quorvex/exchange/odds'
import { useSlip } from '@quorvex/exchange/slip'
import { BALANCES, type TradingSettings } from '@quorvex/frame/player'
import { selectedState } from '@quorvex/platform/selectedState'
import { radius, spacing, Text, type Theme, typography, useTheme, ValueFlash } from '@quorvex/ui'
import { memo, useDeferredValue } from 'react'
import { Pressable, View, type ViewStyle } from 'react-native'
import { shallow } from 'zustand/shallow'
import { HoldingCorner } from '../../holding/HoldingDot'
import { offerLabel } from './offerLabel'
import { priceColor } from './priceColor'
import { isSelected, type TapBlocker, tapBlocker } from './tapRules'

type PriceCellProps = {
  cell: BoardCell | undefined
  onPress: (cell: BoardCell) => void
  holding?: HoldingTotals
  settings: TradingSettings
  /** The window is narrow, so the cell may have less than its usual width. */
  isNarrow?: boolean
}

/** The width of a price cell, unless the window is too narrow. */
const COL_WIDTH = 72

const LABEL_GAP = 1

/** The column of a price cell. Also used for labels above it. */
export const priceColumnStyle = {
  width: COL_WIDTH,
  minWidth: 42,
  flexShrink: 1,
} satisfies ViewStyle

export const priceCellStyle = {
  ...priceColumnStyle,
  // Includes the line above the price, even if there is none, so that all rows have the same height.
  height: typography.numSm.lineHeight + typography.num.lineHeight + LABEL_GAP + 2 * spacing.sm,
  alignItems: 'center',
  justifyContent: 'center',
  gap: LABEL_GAP,
} satisfies ViewStyle

/**
 * The board's price button. A push replaces the cell objects of a whole game. Comparing their contents makes
 * only the changed prices re-render.
 */
export const PriceCell = memo(
  PriceCellContent,
  (before, after) =>
    before.onPress === after.onPress &&
    before.holding === after.holding &&
    before.settings === after.settings &&
    before.isNarrow === after.isNarrow &&
    shallow(before.cell, after.cell),
)

function PriceCellContent({ cell, ...props }: PriceCellProps) {
  if (!cell) {
    return (
      <View style={priceCellStyle}>
        <Text variant="num" color="textSecondary">
          —
        </Text>
      </View>
    )
  }
  return <PriceButton cell={cell} {...props} />
}

type PriceButtonProps = PriceCellProps & { cell: BoardCell }

function PriceButton({ cell, onPress, holding, settings, isNarrow = false }: PriceButtonProps) {
  const { theme } = useTheme()
  const odds = formatOdds(cell.price, settings.pricePreference)
  const isPractice = BALANCES[settings.balancePreference].marketType === 'FREE'
  const selected = useSlip(({ selections }) => isSelected(cell, selections))
  // Deferred, because one tap may disable most cells of the board, and the ticket should open first.
  const blocker = useDeferredValue(
    useSlip(({ selections }) => tapBlocker(cell, selections, isPractice)),
  )

  return (
    <Pressable
      role="button"
      aria-label={accessibleLabel(cell, blocker, holding)}
      {...selectedState(selected)}
      disabled={blocker !== undefined}
      onPress={() => onPress(cell)}
      style={({ pressed }) => [
        priceCellStyle,
        cellStyle(theme, cell, selected),
        pressed && { backgroundColor: theme.colors.surfaceMuted },
        blocker && { opacity: 0.35 },
      ]}
    >
      {cell.label !== '' && (
        <Text
          variant="numSm"
          color="textSecondary"
          numberOfLines={1}
          adjustsFontSizeToFit
          style={isNarrow && smallerIfLong(cell.label, 'numSm')}
        >
          {cell.label}
        </Text>
      )}
      {cell.price > 0 ? (
        // The list reuses its rows for other games. The key prevents a flash when the outcome changes.
        <ValueFlash key={cell.orderContextHash} value={Math.round(cell.price * 100)}>
          <Text
            variant="num"
            color={priceColor(cell.liquid)}
            numberOfLines={1}
            adjustsFontSizeToFit
            style={isNarrow && smallerIfLong(odds, 'num')}
          >
            {odds}
          </Text>
        </ValueFlash>
      ) : (
        <Text color="textSecondary">Set</Text>
      )}
      {holding && <HoldingCorner holding={holding} />}
    </Pressable>
  )
}

/** The number of characters that fit even in the narrowest cell. */
const MAX_LETTERS = { num: 4, numSm: 6 }

/** Makes long texts smaller in browsers, which ignore `adjustsFontSizeToFit` and would cut them off. */
function smallerIfLong(text: string, variant: keyof typeof MAX_LETTERS) {
  return text.length > MAX_LETTERS[variant] && { fontSize: typography[variant].fontSize - 3 }
}

/**
 * Cells with an offer are filled. Cells with a price but no offer have neither a fill nor a border. Cells
 * without a price have a dashed border.
 */
function cellStyle({ colors }: Theme, cell: BoardCell, selected: boolean): ViewStyle {
  const shape = { borderWidth: selected ? 2 : 1, borderRadius: radius.sm }
  const filled = { ...shape, backgroundColor: colors.surfaceMuted }
  if (selected) return { ...filled, borderColor: colors.primary }
  if (cell.liquid) return { ...filled, borderColor: colors.border }
  if (cell.price > 0) return { ...shape, borderColor: 'transparent' }
  return { ...shape, borderColor: colors.border, borderStyle: 'dashed' }
}

function accessibleLabel(
  { title, price }: BoardCell,
  blocker: TapBlocker | undefined,
  holding: HoldingTotals | undefined,
): string {
  if (blocker === 'practice') {
    return `${title}, no liquidity — Zelto Coin orders need a price to take`
  }
  if (blocker === 'slip') return `${title}, no liquidity — cannot be added to a parlay`
  return offerLabel({ title, price }, holding)
}
