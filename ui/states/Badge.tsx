/*
 * Shows a short label on a coloured background. The tone is first turned into four colours, and
 * `filled` then picks which of them the text and the background use. A live badge also gets a
 * pulsing dot in the colour of its text.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { HStack } from '../layout/Box'
import { LivePulse } from '../motion/Pulse'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { type Theme, TINT_OPACITY, type Tone, type ToneColors, withAlpha } from '../theme/themes'
import { type CategoryKey, isCategoryKey } from '../theme/tokens'

type BadgeTone = Tone | CategoryKey | 'primary'

export type BadgeProps = {
  label: string
  tone?: BadgeTone
  size?: 'sm' | 'md'
  /** A solid fill in place of a light tint. */
  filled?: boolean
  style?: StyleProp<ViewStyle>
}

/** Only minimum heights, because a large font needs more. */
const SIZES = {
  sm: { minHeight: 18, paddingHorizontal: 5 },
  md: { minHeight: 20, paddingHorizontal: 6 },
}

/**
 * The line height equals the minimum height of the size, so a single line fills the badge, for
 * example 18 for `sm`. The caller's `style` comes last and can override the padding and the
 * background.
 */
export function Badge({ label, tone = 'neutral', size = 'md', filled = false, style }: BadgeProps) {
  const { theme } = useTheme()
  const { text, fill, onFill, tint } = toneColors(theme, tone)
  const color = filled ? onFill : text
  return (
    // In a row, the row's `alignItems` positions the badge. In a column, the badge is as narrow as its label.
    <View style={{ flexDirection: 'row', alignItems: 'flex-start' }}>
      <HStack
        radius="xs"
        style={[
          SIZES[size],
          { gap: 5, flexShrink: 1, backgroundColor: filled ? fill : tint },
          style,
        ]}
      >
        {tone === 'live' && <LivePulse color={color} size={6} />}
        <Text
          variant="label"
          numberOfLines={1}
          style={{ fontSize: 11, lineHeight: SIZES[size].minHeight, color }}
        >
          {label}
        </Text>
      </HStack>
    </View>
  )
}

/**
 * The theme has ready-made colours only for a `Tone`. The primary colour and the categories are
 * handled first, and both use the inverse text colour on a solid fill.
 */
function toneColors({ mode, colors, cat, tone }: Theme, name: BadgeTone): ToneColors {
  const onFill = colors.textInverse
  if (name === 'primary') {
    const { primary } = colors
    return { text: primary, fill: primary, onFill, tint: withAlpha(primary, TINT_OPACITY[mode]) }
  }
  if (isCategoryKey(name)) {
    const { base, tint } = cat[name]
    return { text: base, fill: base, onFill, tint }
  }
  return tone[name]
}
