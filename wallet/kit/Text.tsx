/*
 * Renders text in the kit's typography and theme colours. The variant sets the font size, line
 * height and weight, then the other props and finally the caller's `style` override parts of that.
 * Colours depend on the theme's mode, as the light theme uses darker shades for some of them. The
 * children pass through `translationSafe` before they are rendered.
 */
import { translationSafe } from '@quorvex/platform/translationSafe'
import { fontFamily, palette } from '@quorvex/ui'
import {
  Text as PlatformText,
  type TextProps as PlatformTextProps,
  StyleSheet,
  type TextStyle,
} from 'react-native'
import { useTheme } from './ThemeProvider'
import type { KitTheme } from './themes'

/**
 * Both types are derived from the code below, so a new row in `VARIANTS` or a new key in
 * `textColors` is accepted as a prop without further changes.
 */
type KitTextVariant = keyof typeof VARIANTS
type KitTextColor = keyof ReturnType<typeof textColors>

type KitTextProps = PlatformTextProps & {
  variant?: KitTextVariant
  color?: KitTextColor
  center?: boolean
  bold?: boolean
  semibold?: boolean
  medium?: boolean
}

export function Text({
  variant = 'body',
  color = 'primary',
  center = false,
  bold = false,
  semibold = false,
  medium = false,
  style,
  children,
  ...textProps
}: KitTextProps) {
  const { theme } = useTheme()
  // If several flags are set, the heaviest wins. With none, the weight of the variant stays.
  const weight = bold ? 'bold' : semibold ? 'semibold' : medium ? 'medium' : undefined
  // `style` can be a nested array, so it is flattened to find a font size in it. That size needs
  // its own line height, or the variant's would remain: 20 gives 30. A `lineHeight` in `style`
  // still wins, because `style` comes last.
  const ownStyle = StyleSheet.flatten(style) ?? {}
  return (
    <PlatformText
      {...textProps}
      style={[
        variantStyle(theme, variant),
        { color: textColors(theme)[color] },
        weight && { fontFamily: fontFamily[weight] },
        center && { textAlign: 'center' },
        ownStyle.fontSize !== undefined && { lineHeight: ownStyle.fontSize * 1.5 },
        style,
      ]}
    >
      {translationSafe(children)}
    </PlatformText>
  )
}

/**
 * Each row names a font size, a line height and a weight. The first two are steps in the theme's
 * typography, the third is a key of `fontFamily`.
 */
const VARIANTS = {
  h1: ['xxxl', 'normal', 'bold'],
  h2: ['xxl', 'tight', 'bold'],
  h3: ['xl', 'tight', 'semibold'],
  bodyLarge: ['lg', 'normal', 'regular'],
  body: ['md', 'normal', 'regular'],
  caption: ['sm', 'normal', 'regular'],
  label: ['xs', 'normal', 'medium'],
} as const

/**
 * The theme's line heights are factors, but React Native expects an absolute height, hence the
 * multiplication by the font size.
 */
function variantStyle({ typography }: KitTheme, variant: KitTextVariant): TextStyle {
  const [size, line, weight] = VARIANTS[variant]
  const fontSize = typography.fontSize[size]
  return {
    fontSize,
    lineHeight: fontSize * typography.lineHeight[line],
    // Each weight is a font of its own. With a `fontWeight`, the platform would thicken it artificially.
    fontFamily: fontFamily[weight],
    ...(variant === 'label' && { textTransform: 'uppercase', letterSpacing: 0.5 }),
  }
}

/** Text colours for the light theme, whose status colours are too pale for text. */
const LIGHT_TEXT_COLORS = {
  tertiary: palette.gray500,
  success: palette.green650,
  error: palette.red600,
  warning: palette.amber700,
}

/**
 * Both modes must supply the same keys, since `KitTextColor` is derived from this result. The
 * light mode replaces the tertiary colour along with the three status colours.
 */
function textColors({ mode, colors: { text, status } }: KitTheme) {
  const { primary, secondary, tertiary, inverse, link, disabled } = text
  const { success, error, warning } = status
  return {
    primary,
    secondary,
    inverse,
    link,
    disabled,
    ...(mode === 'light' ? LIGHT_TEXT_COLORS : { tertiary, success, error, warning }),
  }
}
