import { formatOdds } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { type ColorRole, spacing, Text, useTheme, withAlpha } from '@quorvex/ui'
import { Pressable, View, type ViewStyle } from 'react-native'
import type { Marker, Rung } from './rungs'

export const ROW_HEIGHT = 32
/** Scrolling to a marker leaves this many offers visible above it. */
export const ROWS_ABOVE_MARKER = 3
const TAG_HEIGHT = 12
/** Space for a marker's label above the first row. Below the last row, half of the label's height is enough. */
export const TOP_PADDING = 14
export const BOTTOM_PADDING = TAG_HEIGHT / 2
/** More opaque bars would make the price on them hard to read. */
const BAR_OPACITY = { light: 0.07, dark: 0.12 }

export type LadderSide = {
  title: string
  align: 'left' | 'right'
  /** Whether this is the player's outcome or the opposite one. */
  role?: 'own' | 'other'
}

export type LadderRowsProps = {
  side: LadderSide
  rungs: Rung[]
  marker: Marker | undefined
  /** The size of the largest price level in both columns. The width of the bars is relative to it. */
  maxSize: number
  format: OddsFormat
  onPick: (rung: Rung) => void
  /** Whether the Tab key stops at each row. */
  tabIndex?: 0 | -1
}

/** The offers on an outcome, one row for each price, with a marker at the player's limit price. */
export function LadderRows({
  side,
  rungs,
  marker,
  maxSize,
  format,
  onPick,
  tabIndex,
}: LadderRowsProps) {
  return (
    <View style={{ paddingTop: TOP_PADDING, paddingBottom: BOTTOM_PADDING }}>
      {rungs.length === 0 && (
        <View style={{ minHeight: ROW_HEIGHT, justifyContent: 'center' }}>
          <Text variant="caption" color="textSecondary" align={side.align}>
            No offers
          </Text>
        </View>
      )}
      {rungs.map(rung => (
        <LadderRow
          key={rung.price}
          side={side}
          rung={rung}
          share={rung.size / maxSize}
          format={format}
          onPress={() => onPick(rung)}
          tabIndex={tabIndex}
        />
      ))}
      {marker && <MarkerLine marker={marker} align={side.align} format={format} />}
    </View>
  )
}

type LadderRowProps = {
  side: LadderSide
  rung: Rung
  share: number
  format: OddsFormat
  onPress: () => void
  tabIndex: 0 | -1 | undefined
}

/** A price level, with a bar that shows how many dollars are offered there. */
function LadderRow({ side, rung, share, format, onPress, tabIndex }: LadderRowProps) {
  const { mode, colors } = useTheme().theme
  const { title, align, role } = side
  const color: ColorRole = role === 'other' ? 'info' : 'primary'
  const price = formatOdds(rung.price, format)
  const barStart = align === 'left' ? 'right' : 'left'
  return (
    <Pressable
      role="button"
      aria-label={`${title}, take up to ${price}, $${Math.round(rung.cumulative)}`}
      onPress={onPress}
      tabIndex={tabIndex}
      style={({ pressed }) => ({
        flexDirection: align === 'left' ? 'row' : 'row-reverse',
        alignItems: 'center',
        justifyContent: 'space-between',
        height: ROW_HEIGHT,
        paddingHorizontal: spacing.sm,
        backgroundColor: pressed ? colors.surfaceMuted : undefined,
      })}
    >
      <View
        style={{
          position: 'absolute',
          top: 2,
          bottom: 2,
          [barStart]: 0,
          width: `${Math.max(4, share * 100)}%`,
          backgroundColor: withAlpha(colors[color], BAR_OPACITY[mode]),
        }}
      />
      <Text variant="num" color={color}>
        {price}
      </Text>
      <Text variant="numSm" color="textSecondary">{`$${Math.round(rung.size)}`}</Text>
    </Pressable>
  )
}

type MarkerLineProps = { marker: Marker; align: 'left' | 'right'; format: OddsFormat }

/** Marks the player's limit price among the offers. */
function MarkerLine({ marker, align, format }: MarkerLineProps) {
  const { colors } = useTheme().theme
  const isReach = marker.kind === 'reach'
  const color = isReach ? colors.link : colors.info
  const price = formatOdds(marker.price, format)
  return (
    <View style={[LINE, { top: TOP_PADDING + marker.row * ROW_HEIGHT }]}>
      <View style={{ height: 1, backgroundColor: color, opacity: isReach ? 0.5 : 0.6 }} />
      <Text
        variant="numSm"
        style={{
          position: 'absolute',
          // Centred on the line, so that the label fits between the prices above and below.
          top: -TAG_HEIGHT / 2,
          [align]: 0,
          paddingHorizontal: spacing.xs,
          fontSize: 10,
          lineHeight: TAG_HEIGHT,
          color,
          backgroundColor: colors.surface,
        }}
      >
        {isReach ? price : `rests ${price}`}
      </Text>
    </View>
  )
}

const LINE: ViewStyle = { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' }
