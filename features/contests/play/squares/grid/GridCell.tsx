/*
 * Draws one cell of the grid as a pressable square and skips the redraw when its content is
 * unchanged. The cell arrives with its state already decided, so the code here just maps fill,
 * border, icon and flags to colours and marks. A press reports the cell's id and leaves it to the
 * parent to find the square.
 */
import { selectedState } from '@quorvex/platform/selectedState'
import { Icon, radius, Text, type Theme, useTheme } from '@quorvex/ui'
import { memo } from 'react'
import { Pressable, View, type ViewStyle } from 'react-native'
import { shallow } from 'zustand/shallow'
import type { Cell } from './cells'

/**
 * Applied on all four sides, so a cell takes up its size plus 8. Grid builds its pitch and digit
 * widths from the same constant, which keeps the two aligned.
 */
export const CELL_MARGIN = 4

/**
 * The cell may be a new object on every render, since its fields are compared one by one. The
 * onTap function must keep its identity, or the comparison fails each time.
 */
type GridCellProps = { cell: Cell; size: number; onTap: (id: string) => void }

/** Each push replaces the whole board. Comparing the cells' content re-renders only those that have changed. */
export const GridCell = memo(
  CellButton,
  (before, after) =>
    before.size === after.size && before.onTap === after.onTap && shallow(before.cell, after.cell),
)

/**
 * An icon replaces the text and price, though the label still speaks them. The top right corner
 * has room for one dot, so an asking price hides a bid there. Other players' sealed bids have
 * their own dot at the bottom right.
 */
function CellButton({ cell, size, onTap }: GridCellProps) {
  const { theme } = useTheme()
  const { colors, cat } = theme
  const { id, column, row, icon, enabled, label, hasAsk, hasBid, hasOtherBids, border } = cell
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...selectedState(cell.fill === 'basket')}
      disabled={!enabled}
      onPress={() => onTap(id)}
      testID={`square-${column}-${row}`}
      style={[
        {
          width: size,
          height: size,
          margin: CELL_MARGIN,
          alignItems: 'center',
          justifyContent: 'center',
          borderRadius: radius.xs,
        },
        cellStyle(theme, cell),
      ]}
    >
      {icon === 'crown' && (
        <Icon name="crown" size={14} color={cell.fill === 'own' ? 'textInverse' : 'text'} />
      )}
      {icon === 'check' && <Icon name="check" size={14} color="textInverse" />}
      {!icon && <CellText cell={cell} />}
      {(hasAsk || hasBid) && (
        <Dot color={hasAsk ? colors.warning : colors.info} corner={{ top: 3, right: 3 }} />
      )}
      {border === 'live' && (
        <View style={{ position: 'absolute', top: 2, left: 2 }}>
          <Icon name="trending-up" size={10} color={cell.fill === 'own' ? 'textInverse' : 'info'} />
        </View>
      )}
      {hasOtherBids && <Dot color={cat.squares.base} corner={{ bottom: 3, right: 3 }} />}
    </Pressable>
  )
}

/**
 * The basket fill needs no colour of its own here, because cellOf gives a chosen square a check or
 * a crown, and either one replaces this text.
 */
function CellText({ cell: { fill, text, price } }: { cell: Cell }) {
  const color = fill === 'own' ? 'textInverse' : fill === 'outbid' ? 'negative' : 'text'
  return (
    <>
      <Text variant="numSm" color={color} numberOfLines={1} maxFontSizeMultiplier={1.1}>
        {text}
      </Text>
      {price && (
        <Text
          variant="numSm"
          color={fill === 'own' ? 'textInverse' : 'textSecondary'}
          numberOfLines={1}
          maxFontSizeMultiplier={1.1}
          style={{ fontSize: 11, lineHeight: 14 }}
        >
          {price}
        </Text>
      )}
    </>
  )
}

function Dot({ color, corner }: { color: string; corner: ViewStyle }) {
  const { colors } = useTheme().theme
  return <View style={[DOT, { backgroundColor: color, borderColor: colors.surface }, corner]} />
}

/** The border separates the dot from the player's own squares, which are filled. */
const DOT: ViewStyle = {
  position: 'absolute',
  width: 8,
  height: 8,
  borderRadius: 4,
  borderWidth: 1,
}

/**
 * Fill and border are chosen independently, so an own square that won keeps its fill and gains the
 * warning border. The thicker border is drawn inside the fixed width and height, so it doesn't
 * shift neighbouring cells.
 */
function cellStyle({ colors, tone }: Theme, { fill, border }: Cell): ViewStyle {
  const fills = {
    basket: colors.primaryPressed,
    outbid: tone.negative.tint,
    own: colors.primary,
    taken: colors.surfaceMuted,
    free: colors.surface,
  }
  const borders = { won: colors.warning, live: colors.info, outbid: colors.negative }
  return {
    backgroundColor: fills[fill],
    borderWidth: border ? 2 : 1,
    borderColor: border ? borders[border] : colors.border,
  }
}
