/*
 * Builds the light and dark themes from the palette and design tokens. Each mode has a table of
 * colour roles, and `buildTheme` derives the tones and category colours from it, with tints made
 * by `withAlpha`. Sizes, typography and timing are the same objects in both themes. `elevation`
 * and `focusRing` turn a finished theme into view styles.
 */
import type { ViewStyle } from 'react-native'
import {
  CATEGORY_KEYS,
  type CategoryKey,
  duration,
  easing,
  layout,
  palette,
  radius,
  spacing,
  typography,
} from './tokens'

export type ThemeMode = 'light' | 'dark'

/**
 * The keys of this table define `ColorRole`. A role added here must also be added to `darkColors`,
 * or the types no longer match.
 */
const lightColors = {
  background: palette.gray50,
  surface: palette.white,
  surfaceMuted: palette.gray100,
  raised: palette.white,
  border: palette.gray200,
  borderStrong: palette.gray300,
  borderFocus: palette.green600,
  text: palette.gray900,
  textSecondary: palette.gray500,
  textTertiary: palette.gray400,
  textInverse: palette.white,
  primary: palette.green600,
  primaryPressed: palette.green700,
  link: palette.green650,
  disabledFg: palette.gray400,
  disabledBg: palette.gray100,
  brand: palette.green550,
  brandAccent: palette.teal500,
  positive: palette.green650,
  negative: palette.red600,
  warning: palette.amber700,
  info: palette.blue700,
  live: palette.berry600,
  scrim: 'rgba(4, 10, 18, 0.45)',
}

export type ColorRole = keyof typeof lightColors
type ThemeColors = Record<ColorRole, string>

const darkColors: ThemeColors = {
  background: palette.navy900,
  surface: palette.navy800,
  surfaceMuted: palette.navy950,
  raised: palette.navy700,
  border: palette.navy600,
  borderStrong: palette.navy500,
  borderFocus: palette.green400,
  text: palette.gray50Dark,
  textSecondary: palette.gray550,
  textTertiary: palette.gray450,
  textInverse: palette.navy900,
  primary: palette.green500,
  primaryPressed: palette.green400,
  link: palette.green400,
  disabledFg: palette.gray450,
  disabledBg: palette.navy950,
  brand: palette.green500,
  brandAccent: palette.teal500,
  positive: palette.green400,
  negative: palette.red400,
  warning: palette.amber500,
  info: palette.blue300,
  live: palette.berry300,
  scrim: 'rgba(0, 0, 0, 0.60)',
}

export type Tone = 'neutral' | 'positive' | 'negative' | 'warning' | 'info' | 'live'

/** `onFill` is the colour of text on `fill`. */
export type ToneColors = { text: string; fill: string; onFill: string; tint: string }
type CategoryColors = { base: string; tint: string }

export type Theme = {
  mode: ThemeMode
  colors: ThemeColors
  tone: Record<Tone, ToneColors>
  cat: Record<CategoryKey, CategoryColors>
  spacing: typeof spacing
  radius: typeof radius
  typography: typeof typography
  layout: typeof layout
  duration: typeof duration
  easing: typeof easing
}

/**
 * The share of the text or base colour in a tint. It is higher in dark mode.
 */
export const TINT_OPACITY = { light: 0.12, dark: 0.16 }

const CATEGORY_BASES: Record<ThemeMode, Record<CategoryKey, string>> = {
  light: {
    markets: '#1D6FB8',
    competition: '#0E7D74',
    squares: '#6D4AC9',
    bracket: '#8A5A00',
    calcutta: '#B32E62',
    flash: '#C2410C',
    poll: '#566A85',
  },
  dark: {
    markets: '#6FB1EA',
    competition: '#45C4B8',
    squares: '#A78BFA',
    bracket: '#E3B341',
    calcutta: '#EF7BAC',
    flash: '#F08C4B',
    poll: '#94A9C4',
  },
}

/**
 * Returns a pair for each tone: first the fill, then the colour of text on it. The order matters,
 * because `buildTheme` takes the pairs apart by position.
 */
function toneFills(mode: ThemeMode, colors: ThemeColors): Record<Tone, [string, string]> {
  const isDark = mode === 'dark'
  // The positive and live fills change with the mode, so their text does too: navy in dark mode,
  // white in light mode. The negative, warning and info pairs are the same in both.
  const ink = isDark ? palette.navy900 : palette.white
  return {
    neutral: [colors.surfaceMuted, colors.text],
    positive: [isDark ? palette.green500 : palette.green550, ink],
    negative: [palette.red500, palette.white],
    warning: [palette.amber500, palette.navy900],
    info: [palette.blue500, palette.white],
    live: [isDark ? palette.berry300 : palette.berry600, ink],
  }
}

function buildTheme(mode: ThemeMode, colors: ThemeColors): Theme {
  const fills = toneFills(mode, colors)
  const tint = (color: string) => withAlpha(color, TINT_OPACITY[mode])
  const tone = (name: Tone): ToneColors => {
    // Every tone except "neutral" has a colour role of the same name, which gives its text colour.
    // A new tone needs such a role, or its own case here.
    const text = name === 'neutral' ? colors.textSecondary : colors[name]
    const [fill, onFill] = fills[name]
    // The tint comes from the text colour, not from the fill, so the two can differ in shade.
    return { text, fill, onFill, tint: tint(text) }
  }
  const categories = CATEGORY_KEYS.map(key => {
    const base = CATEGORY_BASES[mode][key]
    return [key, { base, tint: tint(base) }]
  })
  return {
    mode,
    colors,
    tone: {
      neutral: tone('neutral'),
      positive: tone('positive'),
      negative: tone('negative'),
      warning: tone('warning'),
      info: tone('info'),
      live: tone('live'),
    },
    cat: Object.fromEntries(categories),
    spacing,
    radius,
    typography,
    layout,
    duration,
    easing,
  }
}

/** Returns a six-digit hex colour with this opacity. Any other colour is returned unchanged. */
export function withAlpha(color: string, opacity: number): string {
  // The check matters for colours such as `rgba(…)`, which can't be cut into pairs of digits. They
  // keep their own opacity.
  if (!/^#.{6}$/.test(color)) return color
  // Each channel is two hex digits after the "#". "#1D6FB8" with an opacity of 0.12 becomes
  // "rgba(29, 111, 184, 0.12)".
  const channels = [1, 3, 5].map(start => Number.parseInt(color.slice(start, start + 2), 16))
  return `rgba(${channels.join(', ')}, ${opacity})`
}

/**
 * Both themes are built once, when the module loads, so a mode always gives the same object. These
 * lines must stay below the constants that `buildTheme` reads, such as `CATEGORY_BASES`, which
 * have no value before their own line has run.
 */
export const lightTheme = buildTheme('light', lightColors)
export const darkTheme = buildTheme('dark', darkColors)
export const themes: Record<ThemeMode, Theme> = { light: lightTheme, dark: darkTheme }

/** Returns the style of a raised surface: a shadow in light mode, a faint line at the top in dark mode. */
export function elevation({ mode, colors }: Theme, level: number): ViewStyle {
  if (mode === 'dark') {
    if (level === 0) return { backgroundColor: colors.surface }
    // Level 1 gets the fainter line. Higher levels share the stronger one.
    const lineOpacity = level === 1 ? 0.06 : 0.09
    return {
      backgroundColor: colors.raised,
      borderTopWidth: 1,
      borderTopColor: `rgba(255,255,255,${lineOpacity})`,
    }
  }
  const outline = { borderWidth: 1, borderColor: colors.border }
  // In light mode, level 0 has only an outline, level 1 has an outline and a small shadow, and
  // higher levels have a large shadow without an outline.
  if (level === 0) return { backgroundColor: colors.surface, ...outline }
  if (level === 1) return { backgroundColor: colors.raised, ...outline, ...shadow(2, 8, 0.08, 3) }
  return { backgroundColor: colors.raised, ...shadow(8, 24, 0.16, 8) }
}

/**
 * `elevation` draws the shadow on Android, where the offset, radius and opacity have no effect on
 * it. A change to one should be matched in the other.
 */
function shadow(down: number, blur: number, opacity: number, height: number): ViewStyle {
  return {
    shadowColor: palette.black,
    shadowOffset: { width: 0, height: down },
    shadowRadius: blur,
    shadowOpacity: opacity,
    elevation: height,
  }
}

/**
 * The ring is a real border, so it takes up 2 units on each side. An element that gets it only on
 * focus needs a border of the same width before, or its content shifts.
 */
export function focusRing({ colors }: Theme): ViewStyle {
  return { borderWidth: 2, borderColor: colors.borderFocus }
}
