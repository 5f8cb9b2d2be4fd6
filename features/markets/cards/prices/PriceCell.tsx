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
import { priceColor } from './priceColor'
import { spokenOffer } from './spokenOffer'
import { isSelected, type TapBlocker, tapBlocker } from './tapRules'

type PriceCellProps = {
  cell: BoardCell | undefined
  onPress: (cell: BoardCell) => void
  holding?: HoldingTotals
  settings: TradingSettings
  /** It has less than its usual width. */
  isNarrow?: boolean
}

/** How wide a price cell is where there is room for it. */
const COL_WIDTH = 72

const LABEL_GAP = 1

/** For what stands above price cells, or in the place of one. */
export const priceColumn = { width: COL_WIDTH, minWidth: 42, flexShrink: 1 } satisfies ViewStyle

export const priceCellShape = {
  ...priceColumn,
  // Room for a line above the price, also where there is none: rows stay equally high.
  height: typography.numSm.lineHeight + typography.num.lineHeight + LABEL_GAP + 2 * spacing.sm,
  alignItems: 'center',
  justifyContent: 'center',
  gap: LABEL_GAP,
} satisfies ViewStyle

/**
 * The board's price button. A push renews all cells of a game: told apart by what they say, only the
 * price that changed is drawn anew.
 */
export const PriceCell = memo(
  DrawnCell,
  (before, after) =>
    before.onPress === after.onPress &&
    before.holding === after.holding &&
    before.settings === after.settings &&
    before.isNarrow === after.isNarrow &&
    shallow(before.cell, after.cell),
)

function DrawnCell({ cell, ...props }: PriceCellProps) {
  if (!cell) {
    return (
      <View style={priceCellShape}>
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
  // A whole board may grey out with one tap: the ticket comes first.
  const blocker = useDeferredValue(
    useSlip(({ selections }) => tapBlocker(cell, selections, isPractice)),
  )

  return (
    <Pressable
      role="button"
      aria-label={spokenLabel(cell, blocker, holding)}
      {...selectedState(selected)}
      disabled={blocker !== undefined}
      onPress={() => onPress(cell)}
      style={({ pressed }) => [
        priceCellShape,
        cellLook(theme, cell, selected),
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
        // A list hands its rows on to other games: their prices didn't change, they are others.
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

/** How many letters even the narrowest cell has room for. */
const LETTERS = { num: 4, numSm: 6 }

/** What `adjustsFontSizeToFit` does on Android: browsers would cut off the end. */
function smallerIfLong(text: string, variant: keyof typeof LETTERS) {
  return text.length > LETTERS[variant] && { fontSize: typography[variant].fontSize - 3 }
}

/** An offer is filled, an implied price is bare, and a price still to be named is dashed. */
function cellLook({ colors }: Theme, cell: BoardCell, selected: boolean): ViewStyle {
  const shape = { borderWidth: selected ? 2 : 1, borderRadius: radius.sm }
  const filled = { ...shape, backgroundColor: colors.surfaceMuted }
  if (selected) return { ...filled, borderColor: colors.primary }
  if (cell.liquid) return { ...filled, borderColor: colors.border }
  if (cell.price > 0) return { ...shape, borderColor: 'transparent' }
  return { ...shape, borderColor: colors.border, borderStyle: 'dashed' }
}

function spokenLabel(
  { title, price }: BoardCell,
  blocker: TapBlocker | undefined,
  holding: HoldingTotals | undefined,
): string {
  if (blocker === 'practice') {
    return `${title}, no liquidity — Zelto Coin orders need a price to take`
  }
  if (blocker === 'slip') return `${title}, no liquidity — cannot be added to a parlay`
  return spokenOffer({ title, price }, holding)
}
