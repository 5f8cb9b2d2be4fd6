/*
 * Builds the light and dark themes that the kit's components read their sizes and colours from.
 * The colours are grouped by role, such as surface or border, and each theme maps the roles to
 * tokens of its own. Spacing, type, radii and shadows do not depend on the mode, so both themes
 * take them from one shared object. The shape of the light colours defines the type that the dark
 * ones must satisfy.
 */
import type { ViewStyle } from 'react-native'
import { accent, alpha, brand, colors, incentive, neutral, status } from './tokens'

const spacing = { xs: 6, sm: 12, md: 16, lg: 24, xl: 32, xxl: 48 }

/**
 * full is far larger than half the side of an ordinary element, so it gives fully rounded ends.
 */
const borderRadius = { xs: 2, sm: 4, md: 8, lg: 12, xl: 16, full: 9999 }

/**
 * Literal types matter for the weights: React Native's types accept '400' but not an arbitrary
 * string. Line heights are factors, so md text with the normal height gets 14 * 1.5 = 21.
 */
const typography = {
  fontSize: { xs: 10, sm: 12, md: 14, lg: 16, xl: 20, xxl: 24, xxxl: 32 },
  fontWeight: { regular: '400', medium: '500', semibold: '600', bold: '700' },
  /** Multiples of the font size. */
  lineHeight: { tight: 1.2, normal: 1.5, relaxed: 1.75 },
} as const

/**
 * These CSS strings repeat the numbers of shadowStyles, so a level has to be changed in both
 * places. For example, md is 4 down with a blur of 6 and an opacity of 0.1 in each. The names here
 * also define ShadowLevel, so a new level needs a style there as well.
 */
const shadows = {
  sm: '0 1px 2px rgba(0,0,0,0.05)',
  md: '0 4px 6px rgba(0,0,0,0.1)',
  lg: '0 10px 15px rgba(0,0,0,0.1)',
  xl: '0 20px 25px rgba(0,0,0,0.15)',
}

export type ShadowLevel = keyof typeof shadows

/** The view style for each shadow level. */
export const shadowStyles: Record<ShadowLevel, ViewStyle> = {
  sm: shadow(1, 0.05, 2, 1),
  md: shadow(4, 0.1, 6, 4),
  lg: shadow(8, 0.1, 15, 10),
  xl: shadow(12, 0.15, 25, 20),
}

/**
 * Must stay a function declaration: shadowStyles above calls it while the module loads, and a
 * const would not be initialised yet. Android draws the shadow from the elevation, while iOS uses
 * the opacity, radius and offset.
 */
function shadow(elevation: number, opacity: number, blur: number, down: number): ViewStyle {
  return {
    elevation,
    shadowColor: '#000',
    shadowOpacity: opacity,
    shadowRadius: blur,
    shadowOffset: { width: 0, height: down },
  }
}

const lightColors = {
  primary: {
    default: brand.electric,
    hover: brand.cobalt,
    active: brand.midnight,
    disabled: neutral.gray400,
    subtle: alpha.black10,
  },
  secondary: {
    default: brand.cyan,
    hover: '#069BAE',
    active: '#058A9C',
    disabled: neutral.gray400,
    subtle: accent.tealFaded,
  },
  surface: {
    base: neutral.gray50,
    elevated: neutral.white,
    overlay: neutral.white,
    header: neutral.gray100,
    footer: neutral.gray100,
    input: neutral.white,
    inputDisabled: neutral.gray300,
    blur: 'rgba(250, 251, 252, 0.7)',
    blurHeavy: 'rgba(250, 251, 252, 0.9)',
  },
  text: {
    primary: brand.midnight,
    secondary: brand.cobalt,
    tertiary: brand.slate,
    disabled: neutral.gray400,
    inverse: neutral.white,
    link: brand.electric,
    placeholder: neutral.gray400,
  },
  border: {
    subtle: neutral.gray200,
    default: neutral.gray300,
    strong: neutral.gray400,
    input: neutral.gray300,
    focus: brand.electric,
  },
  interactive: {
    default: brand.electric,
    hover: brand.cobalt,
    active: brand.midnight,
    disabled: neutral.gray400,
  },
  status: {
    success: status.success,
    successSubtle: 'rgba(125,205,133,0.1)',
    error: status.error,
    errorSubtle: 'rgba(213,87,59,0.1)',
    warning: status.warning,
    warningSubtle: 'rgba(252,163,17,0.1)',
    info: brand.electric,
    infoSubtle: 'rgba(0,95,183,0.1)',
  },
  toggle: {
    background: neutral.gray100,
    activeBackground: brand.midnight,
    inactiveBackground: 'transparent',
    activeText: neutral.white,
    inactiveText: brand.slate,
  },
  orderBook: {
    tradeSide: brand.electric,
    otherSide: brand.cyan,
    text: neutral.white,
    selected: neutral.gray200,
  },
  market: { liquid: accent.tealFaded, illiquid: neutral.gray100 },
  rewards: { gold: incentive.gold, silver: incentive.silver, bronze: incentive.bronze },
}

/**
 * Taken from the light colours, so a role added there is a type error until the dark colours have
 * it too.
 */
type KitThemeColors = typeof lightColors

/**
 * Roles keep their meaning but not their brightness: text.inverse is white in the light theme and
 * black here, because it sits on the primary colour, which differs as well.
 */
const darkColors: KitThemeColors = {
  primary: {
    default: brand.electricLight,
    hover: brand.electric,
    active: brand.cobalt,
    disabled: neutral.gray600,
    subtle: alpha.white10,
  },
  secondary: {
    default: brand.cyan,
    hover: '#09BCD8',
    active: '#0ADBFF',
    disabled: neutral.gray600,
    subtle: accent.tealFaded,
  },
  surface: {
    base: neutral.black,
    elevated: neutral.gray900,
    overlay: neutral.gray800,
    header: neutral.gray800,
    footer: neutral.gray800,
    input: neutral.gray800,
    inputDisabled: neutral.gray900,
    blur: 'rgba(17, 17, 17, 0.7)',
    blurHeavy: 'rgba(17, 17, 17, 0.9)',
  },
  text: {
    primary: neutral.white,
    secondary: neutral.gray200,
    tertiary: brand.slateLight,
    disabled: neutral.gray600,
    inverse: neutral.black,
    link: brand.electricLight,
    placeholder: neutral.gray500,
  },
  border: {
    subtle: neutral.gray800,
    default: neutral.gray700,
    strong: neutral.gray600,
    input: alpha.white20,
    focus: brand.electricLight,
  },
  interactive: {
    default: brand.electricLight,
    hover: brand.electric,
    active: brand.cobalt,
    disabled: neutral.gray600,
  },
  status: {
    success: status.successDark,
    successSubtle: 'rgba(77,186,88,0.15)',
    error: status.errorBright,
    errorSubtle: 'rgba(255,71,71,0.15)',
    warning: status.warning,
    warningSubtle: 'rgba(252,163,17,0.15)',
    info: brand.electricLight,
    infoSubtle: 'rgba(108,160,224,0.15)',
  },
  toggle: {
    background: neutral.gray800,
    activeBackground: neutral.gray200,
    inactiveBackground: 'transparent',
    activeText: neutral.black,
    inactiveText: neutral.white,
  },
  orderBook: {
    tradeSide: brand.electric,
    otherSide: brand.cyan,
    text: neutral.white,
    selected: neutral.gray800,
  },
  market: { liquid: accent.teal, illiquid: neutral.gray500 },
  rewards: {
    gold: incentive.goldDark,
    silver: incentive.silverDark,
    bronze: incentive.bronzeDark,
  },
}

/**
 * Both themes spread this object, so they hold the same nested objects, and changing one at run
 * time would change the other. The raw tokens are called palette because colors is the name of the
 * theme's colours by role.
 */
const scales = { spacing, typography, shadows, borderRadius, palette: colors }

export type KitTheme = typeof scales & { mode: 'light' | 'dark'; colors: KitThemeColors }

export const lightTheme: KitTheme = { mode: 'light', colors: lightColors, ...scales }
export const darkTheme: KitTheme = { mode: 'dark', colors: darkColors, ...scales }
