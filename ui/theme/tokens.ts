/*
 * Holds the constants that the app's styles are built from, together with the keys that name the
 * categories. Apart from one type guard these are plain objects, evaluated once when the module
 * loads. The font names and the digit settings come before the text styles because those read them
 * at that moment. The key types are derived from the objects, so a new entry extends its type
 * without a second edit.
 */
import type { TextStyle } from 'react-native'

// The design tokens. Lengths are in dp, durations in milliseconds.

export const palette = {
  navy950: '#01152A',
  navy900: '#001B34',
  navy800: '#07263F',
  navy700: '#12324E',
  navy600: '#1E3E5C',
  navy500: '#2C4E6F',
  green700: '#0A6C3D',
  green650: '#0B7A44',
  green600: '#0C8048',
  green550: '#0F9D58',
  green500: '#16B364',
  green400: '#3FD07E',
  teal500: '#12B5B0',
  red600: '#C42E34',
  red500: '#E5484D',
  red400: '#F1666B',
  red350: '#F4757A',
  amber700: '#8A5A00',
  amber500: '#F5A524',
  blue700: '#245B8F',
  blue500: '#3B82F6',
  blue300: '#6FB1EA',
  berry600: '#B32E62',
  berry300: '#EF7BAC',
  white: '#FFFFFF',
  gray50: '#F7F8FA',
  gray100: '#EEF1F5',
  gray200: '#E2E6EC',
  gray300: '#CBD2DC',
  gray400: '#8794A5',
  gray450: '#7288A3',
  gray500: '#5C6878',
  gray550: '#9DAEC2',
  gray600: '#4A5361',
  gray700: '#333B47',
  gray800: '#1F252E',
  gray900: '#141922',
  gray50Dark: '#F2F5F9',
  black: '#0A0D12',
} as const

/**
 * Keys that start with a digit need quotes and brackets: `spacing['2xl']` is 32.
 */
export const spacing = {
  none: 0,
  xs: 4,
  sm: 8,
  md: 12,
  lg: 16,
  xl: 24,
  '2xl': 32,
  '3xl': 48,
  '4xl': 64,
} as const

export type SpacingKey = keyof typeof spacing

/**
 * A corner can't curve further than half the box's height, so `pill` gives fully round ends to
 * boxes up to 1998 dp high.
 */
export const radius = { none: 0, xs: 4, sm: 6, md: 10, lg: 14, xl: 20, pill: 999 } as const

export type RadiusKey = keyof typeof radius

/** The opacity of disabled controls whose text should stay readable. */
export const DISABLED_OPACITY = 0.75

/**
 * `gutter` has its own three names. It shares `tablet` and `desktop` with BREAKPOINTS, but not
 * `phoneLg`, `desktopFull` or `wide`, so a size class must be mapped before it can index `gutter`.
 */
export const layout = {
  contentNarrow: 480,
  content: 760,
  contentWide: 1080,
  contentBoard: 1680,
  sidebar: 248,
  sidebarRail: 72,
  slipPanel: 340,
  gutter: { mobile: 16, tablet: 24, desktop: 32 },
} as const

/** The minimum window width of each size class. Narrower windows are "phone". */
export const BREAKPOINTS = {
  phoneLg: 480,
  tablet: 768,
  desktop: 1024,
  desktopFull: 1280,
  wide: 1600,
} as const

/** The weight is part of a font's name. An additional `fontWeight` would make the text artificially bold. */
export const fontFamily = {
  regular: 'Barlow-Regular',
  medium: 'Barlow-Medium',
  semibold: 'Barlow-SemiBold',
  bold: 'Barlow-Bold',
  light: 'Barlow-Light',
  numMed: 'IBMPlexSans-Medium',
  numSemi: 'IBMPlexSans-SemiBold',
} as const

/** Digits of one width, so that amounts line up in columns. */
const figures = { fontVariant: ['tabular-nums', 'lining-nums'] } satisfies TextStyle

/**
 * Used under two names below, `num` and `mono`, so a change here affects both. Size and line
 * height equal those of `body`, which lets amounts share a line with body text.
 */
const num = { fontSize: 15, lineHeight: 21, fontFamily: fontFamily.numMed, ...figures }

/**
 * `satisfies` checks each style but keeps the exact keys. Annotating the object as a
 * Record<string, TextStyle> would turn TypographyKey into plain `string`, and misspelt keys would
 * compile.
 */
export const typography = {
  display: { fontSize: 34, lineHeight: 40, fontFamily: fontFamily.bold, letterSpacing: -0.4 },
  h1: { fontSize: 28, lineHeight: 34, fontFamily: fontFamily.bold, letterSpacing: -0.3 },
  h2: { fontSize: 22, lineHeight: 28, fontFamily: fontFamily.semibold, letterSpacing: -0.2 },
  h3: { fontSize: 18, lineHeight: 24, fontFamily: fontFamily.semibold },
  bodyLarge: { fontSize: 17, lineHeight: 24, fontFamily: fontFamily.regular },
  body: { fontSize: 15, lineHeight: 21, fontFamily: fontFamily.regular },
  bodyMedium: { fontSize: 15, lineHeight: 21, fontFamily: fontFamily.medium },
  caption: { fontSize: 13, lineHeight: 18, fontFamily: fontFamily.regular, letterSpacing: 0.1 },
  label: {
    fontSize: 12,
    lineHeight: 16,
    fontFamily: fontFamily.semibold,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
  numLg: { fontSize: 28, lineHeight: 34, fontFamily: fontFamily.numSemi, ...figures },
  num,
  numSm: { fontSize: 13, lineHeight: 18, fontFamily: fontFamily.numMed, ...figures },
  mono: num,
} satisfies Record<string, TextStyle>

export type TypographyKey = keyof typeof typography

export const duration = { instant: 80, fast: 140, base: 220, slow: 320, flash: 700 } as const

/**
 * The two arrays are the control points of cubic Bézier curves (x1, y1, x2, y2), while `spring` is
 * a set of physical parameters, so it can't be passed where a curve is expected.
 */
export const easing = {
  standard: [0.2, 0, 0, 1],
  exit: [0.4, 0, 1, 1],
  spring: { damping: 26, stiffness: 320, mass: 1 },
} as const

/** The exchange's markets, and the six types of contests. */
export const CATEGORY_KEYS = [
  'markets',
  'competition',
  'squares',
  'bracket',
  'calcutta',
  'flash',
  'poll',
] as const

/**
 * The union of the strings in the array. It depends on the array's `as const`; without that it
 * would be `string`.
 */
export type CategoryKey = (typeof CATEGORY_KEYS)[number]

/**
 * Narrows an arbitrary string to a category. The comparison is exact, so 'Poll' and '' are
 * refused. `includes` wouldn't compile here, because on this tuple it accepts only a CategoryKey.
 */
export function isCategoryKey(name: string): name is CategoryKey {
  return CATEGORY_KEYS.some(key => key === name)
}
