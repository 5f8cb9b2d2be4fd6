/** The design system. Screens take all of it from here, and from nowhere inside the folder. */

export type { BreakpointInfo } from './breakpoints'
export { useBreakpoint, usePointer } from './breakpoints'
export type { AppearancePreference, Experience } from './ThemeProvider'
export { ThemeProvider, useTheme } from './ThemeProvider'
export type { ColorRole, Theme, ThemeMode, Tone } from './themes'
export { darkTheme, elevation, focusRing, lightTheme, themes, withAlpha } from './themes'
export type { CategoryKey, RadiusKey, SpacingKey, TypographyKey } from './tokens'
export {
  BREAKPOINTS,
  CATEGORY_KEYS,
  duration,
  easing,
  fontFamily,
  layout,
  palette,
  radius,
  spacing,
  typography,
} from './tokens'
