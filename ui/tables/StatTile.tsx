/*
 * Shows a figure between a caption and an optional hint, and lays out several such tiles in a row.
 * The row wraps each child in a flex item that starts 90 wide and can grow, so the tiles of a line
 * fill it.
 */
import { Children, type ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { VStack } from '../layout/Box'
import { Text } from '../text/Text'
import { spacing } from '../theme/tokens'

type StatTileProps = {
  label: string
  value: string | number
  hint?: string
  tone?: keyof typeof VALUE_COLORS
  align?: 'left' | 'center'
  style?: StyleProp<ViewStyle>
}

/**
 * The keys are the tones that a caller may pass, since the type of `tone` is derived from them.
 */
const VALUE_COLORS = { neutral: 'text', positive: 'positive', negative: 'negative' } as const

/**
 * The value stays on one line and its font shrinks to fit, while the hint may take two lines.
 */
export function StatTile({
  label,
  value,
  hint,
  tone = 'neutral',
  align = 'left',
  style,
}: StatTileProps) {
  return (
    <VStack align={align === 'center' ? 'center' : 'flex-start'} style={[{ gap: 2 }, style]}>
      <Text variant="caption" color="textSecondary" numberOfLines={1}>
        {label}
      </Text>
      <Text variant="h3" numeric color={VALUE_COLORS[tone]} numberOfLines={1} adjustsFontSizeToFit>
        {value}
      </Text>
      {hint && (
        <Text variant="caption" color="textSecondary" numberOfLines={2}>
          {hint}
        </Text>
      )}
    </VStack>
  )
}

type StatRowProps = { children?: ReactNode; style?: StyleProp<ViewStyle> }

/** Distributes its width among the tiles, and wraps those that don't fit. */
export function StatRow({ children, style }: StatRowProps) {
  // `Children.toArray` drops null, undefined and booleans, so a tile left out by a condition
  // leaves no empty slot.
  return (
    <View
      style={[
        { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, rowGap: spacing.md },
        style,
      ]}
    >
      {Children.toArray(children).map((tile, index) => (
        <View key={index} style={{ flexGrow: 1, flexShrink: 1, flexBasis: 90 }}>
          {tile}
        </View>
      ))}
    </View>
  )
}
